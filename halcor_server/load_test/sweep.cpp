#include "Bystander.h"
#include "HostileFrames.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCoreApplication>
#include <QTextStream>
#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

const QString password = u"Correct-horse-9"_s;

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

qint64 memoryInMegabytes(const ServerProcess& server, const char* label) {
    QFile file(u"/proc/%1/status"_s.arg(server.processId()));
    if (!file.open(QIODevice::ReadOnly))
        qFatal("Cannot read the server's memory");
    const QByteArray status = file.readAll();
    return status.sliced(status.indexOf(label)).simplified().split(' ').at(1).toLongLong() / 1000;
}

void forgetMemoryPeak(const ServerProcess& server) {
    QFile file(u"/proc/%1/clear_refs"_s.arg(server.processId()));
    if (!file.open(QIODevice::WriteOnly) || file.write("5") < 0)
        qFatal("Cannot reset the server's memory peak");
}

std::unique_ptr<ProtocolConnection> connectTo(const ServerProcess& server, bool isLoggedIn) {
    ProtocolClient client(server.hostPort());
    if (isLoggedIn)
        client.logIn(u"ann"_s, password);
    return client.takeConnection();
}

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

Costs measure(const QList<HostileFrames::Frame>& frames, bool isLoggedIn, const QString& serverProgram) {
    ServerProcess server(serverProgram);
    server.runCommand({u"--create-administrator"_s, u"admin"_s}, password.toUtf8() + '\n');
    server.start();
    ProtocolClient administrator(server.hostPort());
    administrator.logIn(u"admin"_s, password);
    administrator.createTextMessage(
        administrator.createPublicRoom(u"Kitchen"_s, {administrator.createUser(u"ann"_s, password)}),
        u"Tea?"_s);

    Costs costs;
    Bystander bystander(server.hostPort());
    std::unique_ptr<ProtocolConnection> connection;
    bystander.takeLongestWaitInMillis();
    const qint64 memoryBefore = memoryInMegabytes(server, "VmRSS:");
    for (const auto& [description, bytes] : frames) {
        if (!connection || !connection->isConnected())
            connection = connectTo(server, isLoggedIn);
        bystander.takeLongestWaitInMillis();
        forgetMemoryPeak(server);
        const qsizetype logBefore = server.log().size();
        sendAndWait(connection.get(), bytes);
        costs.waitInMillis.update(bystander.takeLongestWaitInMillis(), description);
        costs.memoryInMegabytes.update(memoryInMegabytes(server, "VmHWM:") - memoryBefore, description);
        costs.logInKilobytes.update((server.log().size() - logBefore) / 1000, description);
    }
    return costs;
}

} // namespace

// Sends hostile frames of every message type, or of those named, to a real server process. Tells the most
// that one frame of a type costs, and with "!" what is too much.
int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    QStringList arguments = QCoreApplication::arguments().sliced(1);
    if (arguments.isEmpty())
        qFatal("Usage: halcor_sweep SERVER_PROGRAM [MESSAGE_TYPE...]");
    const QString serverProgram = arguments.takeFirst();

    QTextStream output(stdout);
    int excessCount = 0;
    for (const QString& name : arguments.isEmpty() ? HostileFrames::messageNames() : arguments) {
        const QList<HostileFrames::Frame> frames = HostileFrames::framesOf(name);
        for (const bool isLoggedIn : {false, true}) {
            const Costs costs = measure(frames, isLoggedIn, serverProgram);
            output << name << (isLoggedIn ? " after log-in" : " before log-in");
            const auto print = [&](const Worst& worst, int limit, const char* unit) {
                output << ", " << worst.cost << ' ' << unit;
                if (worst.cost > limit) {
                    output << "! (" << worst.frame << ')';
                    ++excessCount;
                }
            };
            print(costs.memoryInMegabytes, 150, "MB");
            print(costs.waitInMillis, 500, "ms");
            print(costs.logInKilobytes, 100, "KB of log");
            output << Qt::endl;
        }
    }
    output << excessCount << " too much" << Qt::endl;
    return excessCount > 0;
}
