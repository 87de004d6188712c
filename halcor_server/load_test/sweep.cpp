#include "Bystander.h"
#include "HostileFrames.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCoreApplication>
#include <QTextStream>
#include <QtEndian>

#include <map>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr int MaxMegabytes = 150;
constexpr int MaxWaitInMillis = 500;
constexpr int MaxKilobytesOfLog = 100;

// The most that one frame cost, and which.
struct Worst {
    qint64 cost = 0;
    QString frame = {};

    void update(qint64 newCost, const QString& newFrame) {
        if (newCost > cost)
            *this = {newCost, newFrame};
    }
};

struct Costs {
    Worst memoryInMegabytes;
    Worst waitInMillis;
    Worst logInKilobytes;
};

// Returns when the server has answered what comes behind the frame, or has ended the connection.
void sendAndWait(ProtocolConnection* connection, const QByteArray& frame) {
    bool isAnswered = false;
    const auto watch = [&isAnswered](const QByteArray& data) {
        isAnswered |= qFromLittleEndian<quint16>(data.constData()) == NetworkMessageType::TcpPingResponse;
    };
    QObject::connect(connection, &ProtocolConnection::frameReceived, connection, watch);
    connection->send(frame);
    connection->send(TcpPingRequest(Request::nextRequestId(), 0, 0));
    const QDeadlineTimer deadline(60'000);
    while (!isAnswered && connection->waitForFrames(deadline)) {
    }
    connection->disconnect();
}

enum class Role { Stranger, User, Administrator };
constexpr struct {
    Role role;
    const char* name;
} roles[] = {{Role::Stranger, "before log-in"},
             {Role::User, "as a user"},
             {Role::Administrator, "as an administrator"}};

// A server with a little in it, and the hostile client's connection.
class Scene {
public:
    Scene(const QString& serverProgram, Role role) : m_role(role), m_server(serverProgram) {
        m_server.startWithAdministrator();
        const auto administrator = m_server.logIn(u"admin"_s);
        administrator->createTextMessage(
            administrator->createPublicRoom(u"Kitchen"_s, {administrator->createUser(u"ann"_s)}), u"Tea?"_s);
        m_bystander = std::make_unique<Bystander>(m_server.hostPort());
        m_bystander->takeLongestWaitInMillis();
        m_memoryAtStart = m_server.resetPeakMemory();
    }

    // False when frames have left too much in the server's memory, or have changed the account.
    bool connect() {
        if (m_server.resetPeakMemory() - m_memoryAtStart > MaxKeptMemory)
            return false;
        if (m_connection && m_connection->isConnected())
            return true;
        ProtocolClient client(m_server.hostPort());
        const bool isReady =
            m_role == Role::Stranger || client.logIn(m_role == Role::User ? u"ann"_s : u"admin"_s).status() ==
                                            LoginResponseStatus::Success;
        m_connection = client.takeConnection();
        return isReady;
    }

    void measure(const HostileFrames::Frame& frame, Costs* costs) {
        const qsizetype logBefore = m_server.log().size();
        qint64 wait = waitDuring(frame);
        if (wait > MaxWaitInMillis && connect()) // a busy machine makes anything slow now and then
            wait = qMin(wait, waitDuring(frame));
        costs->waitInMillis.update(wait, frame.description);
        // What the process keeps for its next need counts, too: that need may be met by it.
        costs->memoryInMegabytes.update((m_server.peakMemory() - m_memoryAtStart) / 1'000'000,
                                        frame.description);
        costs->logInKilobytes.update((m_server.log().size() - logBefore) / 1000, frame.description);
    }

private:
    qint64 waitDuring(const HostileFrames::Frame& frame) {
        m_bystander->takeLongestWaitInMillis();
        sendAndWait(m_connection.get(), frame.bytes);
        return m_bystander->takeLongestWaitInMillis();
    }

    static constexpr qint64 MaxKeptMemory = 50'000'000;

    const Role m_role;
    ServerProcess m_server;
    std::unique_ptr<Bystander> m_bystander;
    qint64 m_memoryAtStart = 0;
    std::unique_ptr<ProtocolConnection> m_connection;
};

} // namespace

// Sends hostile frames of every message type, or of those named, to a real server process. Tells the most
// that one frame of a type costs, and with "!" what is too much.
int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    QStringList arguments = QCoreApplication::arguments().sliced(1);
    if (arguments.isEmpty())
        qFatal("Usage: halcor_sweep SERVER_PROGRAM [MESSAGE_TYPE...]");
    const QString serverProgram = arguments.takeFirst();
    const QStringList knownNames = HostileFrames::messageNames();
    for (const QString& name : arguments) {
        if (!knownNames.contains(name))
            qFatal("There is no message type %s", qPrintable(name));
    }

    QTextStream output(stdout);
    int excessCount = 0;
    // Starting a server takes longer than all frames of a type.
    std::map<Role, std::unique_ptr<Scene>> scenes;
    for (const QString& name : arguments.isEmpty() ? knownNames : arguments) {
        const QList<HostileFrames::Frame> frames = HostileFrames::framesOf(name);
        for (const auto& [role, roleName] : roles) {
            if (name == "SimulateServerCrashRequest"_L1 && role == Role::Administrator)
                continue; // it does what it says
            std::unique_ptr<Scene>& scene = scenes[role];
            Costs costs;
            for (const HostileFrames::Frame& frame : frames) {
                if (!scene || !scene->connect()) {
                    scene = std::make_unique<Scene>(serverProgram, role);
                    scene->connect();
                }
                scene->measure(frame, &costs);
            }
            output << name << ' ' << roleName;
            const auto print = [&](const Worst& worst, int limit, const char* unit) {
                output << ", " << worst.cost << ' ' << unit;
                if (worst.cost > limit) {
                    output << "! (" << worst.frame << ')';
                    ++excessCount;
                }
            };
            print(costs.memoryInMegabytes, MaxMegabytes, "MB");
            print(costs.waitInMillis, MaxWaitInMillis, "ms");
            print(costs.logInKilobytes, MaxKilobytesOfLog, "KB of log");
            output << Qt::endl;
        }
    }
    output << excessCount << " too much" << Qt::endl;
    return excessCount > 0;
}
