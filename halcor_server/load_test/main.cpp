#include "Audience.h"
#include "Conversation.h"
#include "Crowd.h"
#include "FileTransfer.h"
#include "GreetingFlood.h"
#include "GrownServer.h"
#include "LoadRoom.h"
#include "PingFlood.h"
#include "ProtocolClient.h"
#include "Report.h"
#include "ServerProcess.h"
#include "TlsCopy.h"
#include "VoiceRoom.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "diagnostics/ping/TcpPingResponse.h"
#include "diagnostics/server_health/ServerHealthRequest.h"
#include "diagnostics/server_health/ServerHealthResponse.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QtEndian>

#include <ctime>
#include <sys/resource.h>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr int MemberCount = 50;

// Every client takes a file descriptor, and the usual soft limit ends at a thousand.
void allowOpenFiles(rlim_t count) {
    rlimit limit;
    getrlimit(RLIMIT_NOFILE, &limit);
    limit.rlim_cur = count;
    if (setrlimit(RLIMIT_NOFILE, &limit) != 0)
        qFatal("Allow %d open files with ulimit -Hn", int(count));
}

// Of all threads since the process started.
double processorSeconds(const ServerProcess& server) {
    clockid_t clock;
    timespec time;
    if (clock_getcpuclockid(pid_t(server.processId()), &clock) != 0 || clock_gettime(clock, &time) != 0)
        qFatal("Cannot read the server's processor time");
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

double residentKibibytes(const ServerProcess& server) {
    QFile file(u"/proc/%1/smaps_rollup"_s.arg(server.processId()));
    if (!file.open(QIODevice::ReadOnly))
        qFatal("Cannot read the server's memory");
    for (const QByteArray& line : file.readAll().split('\n')) {
        if (line.startsWith("Rss:"))
            return line.simplified().split(' ').at(1).toDouble();
    }
    return 0;
}

// SQLite counts them in the file's header.
qint64 commitCount(const ServerProcess& server) {
    QFile file(server.databasePath());
    if (!file.open(QIODevice::ReadOnly) || !file.seek(24))
        qFatal("Cannot read the server's database");
    return qFromBigEndian<quint32>(file.read(4).constData());
}

qint64 nanosecondsOf(const std::function<void()>& run) {
    QElapsedTimer timer;
    timer.start();
    run();
    return timer.nsecsElapsed();
}

void printMedian(const QString& job, QList<qint64> nanoseconds, const QString& aim) {
    std::sort(nanoseconds.begin(), nanoseconds.end());
    print(job, u"%1 ms"_s.arg(double(nanoseconds.at(nanoseconds.size() / 2)) * 1e-6, 0, 'f', 2), aim);
}

void measureMedian(const QString& job, int runCount, const std::function<void(int)>& run,
                   const QString& aim) {
    QList<qint64> times;
    for (int i = 0; i < runCount; ++i)
        times.append(nanosecondsOf([&] { run(i); }));
    printMedian(job, times, aim);
}

void measurePresence(const ServerProcess& server) {
    Audience audience(server.hostPort(), u"observer"_s, 1000);
    audience.talk(1, 1, 1); // whoever has heard it has heard of all log-ins
    measureMedian(
        u"one of 1000 users changes status, until all know: median"_s, 200,
        [&audience](int run) {
            audience.showPresence(run % 2 == 0 ? PresenceStatus::BusyWorking : PresenceStatus::Available);
        },
        u"110 ms"_s);
}

void measureThroughput(Audience* audience, const ServerProcess& server, const QString& job, int speakerCount,
                       int messageCount, int underWayCount, const QString& aim) {
    const double processorBefore = processorSeconds(server);
    QElapsedTimer timer;
    timer.start();
    const qint64 commitsBefore = commitCount(server);
    audience->talk(speakerCount, messageCount, underWayCount);
    const int total = speakerCount * messageCount;
    print(job, u"%1 messages/s"_s.arg(total * 1e9 / double(timer.nsecsElapsed()), 0, 'f', 0), aim);
    print(u"    processor time for each delivery"_s,
          u"%1 µs"_s.arg((processorSeconds(server) - processorBefore) * 1e6 / total / MemberCount, 0, 'f', 2),
          underWayCount > 1 ? u"1 µs"_s : QString());
    print(u"    messages that share a commit"_s,
          QString::number(total / double(commitCount(server) - commitsBefore), 'f', 1),
          underWayCount == 1 ? QString::number(speakerCount) : QString());
}

void measureVoice(const ServerProcess& server) {
    constexpr int frameCount = 50'000;
    constexpr int speakerCount = 100; // fifty would each send nearly as much as the server hears of one
    VoiceRoom room(server.hostPort(), speakerCount);
    const double processorBefore = processorSeconds(server);
    QElapsedTimer timer;
    timer.start();
    const qint64 lostCount = room.talk(frameCount);
    const double relayedCount = double(frameCount) * (speakerCount - 1) - double(lostCount);
    print(u"a room of %1 talks in turn, all listen: voice frames relayed"_s.arg(speakerCount),
          u"%1 frames/s"_s.arg(relayedCount * 1e9 / double(timer.nsecsElapsed()), 0, 'f', 0),
          u"200000 frames/s"_s);
    print(u"    lost"_s, QString::number(lostCount), u"0"_s);
    print(u"    processor time for each"_s,
          u"%1 µs"_s.arg((processorSeconds(server) - processorBefore) * 1e6 / relayedCount, 0, 'f', 2),
          QString());
}

QString transferSpeed(const std::function<void()>& transfer) {
    QElapsedTimer timer;
    timer.start();
    transfer();
    return u"%1 MB/s"_s.arg(double(FileTransfer::FileSize) * 1e3 / double(timer.nsecsElapsed()), 0, 'f', 0);
}

void measureFileTransfers(const ServerProcess& server) {
    const LoadRoom senders(server.hostPort(), u"sender"_s, 1);
    FileTransfer first(server.hostPort(), senders.userNames.constFirst(), senders.roomId);
    FileTransfer second(server.hostPort(), senders.userNames.constFirst(), senders.roomId);

    const double copySpeed = measureTlsCopy(FileTransfer::FileSize);
    const auto measure = [&](const QString& job, double aimedShare, const std::function<void()>& transfer) {
        const qint64 memoryBefore = server.resetPeakMemory();
        print(job, transferSpeed(transfer),
              u"%1 MB/s (bare TLS: %2)"_s.arg(copySpeed * aimedShare * 1e-6, 0, 'f', 0)
                  .arg(copySpeed * 1e-6, 0, 'f', 0));
        print(u"    memory"_s, u"%1 MB"_s.arg(double(server.peakMemory() - memoryBefore) * 1e-6, 0, 'f', 0),
              u"a few chunks of 1 MB"_s);
    };
    measure(u"a file of 1 GiB: up"_s, 2.0 / 3, [&] { first.upload(); });
    first.waitUntilVerified();
    measure(u"    down"_s, 0.75, [&] { first.download(false); });
    measure(u"    down to a client that reads compressed messages"_s, 0.75, [&] { first.download(true); });

    const LoadRoom talkers(server.hostPort(), u"talker"_s, 1);
    Conversation conversation(server.hostPort(), talkers.userNames.constFirst(), talkers.roomId);
    QThread::sleep(2);
    const double medianAlone = conversation.takeMedianMillis();
    const auto measureMeanwhile = [&](const QString& job, const std::function<void()>& transfer) {
        conversation.takeMedianMillis();
        print(job, transferSpeed(transfer), QString());
        print(u"    a message in the other room meanwhile: median"_s,
              u"%1 ms"_s.arg(conversation.takeMedianMillis(), 0, 'f', 2),
              u"%1 ms (alone: %2)"_s.arg(2 * medianAlone, 0, 'f', 2).arg(medianAlone, 0, 'f', 2));
    };
    measureMeanwhile(u"while somebody talks in another room: up"_s, [&] { second.upload(); });
    measureMeanwhile(u"    verified"_s, [&] { second.waitUntilVerified(); });
    measureMeanwhile(u"    down"_s, [&] { second.download(false); });
}

// Pings and posts in turns until that is over.
void measurePingAndPost(const QString& circumstance, ProtocolClient* client, qint64 roomId,
                        const std::function<bool()>& isOver) {
    QList<qint64> pingTimes;
    QList<qint64> postTimes;
    do {
        pingTimes.append(nanosecondsOf([client] { client->takeMessages(); }));
        postTimes.append(nanosecondsOf([client, roomId] {
            client->createTextMessage(roomId, u"The meeting has been moved to three o'clock."_s);
        }));
    } while (!isOver());
    printMedian(circumstance + u": ping: median"_s, pingTimes, u"50 ms"_s);
    print(u"    longest"_s,
          u"%1 ms"_s.arg(double(*std::max_element(pingTimes.begin(), pingTimes.end())) * 1e-6, 0, 'f', 2),
          u"100 ms"_s);
    printMedian(u"    post: median"_s, postTimes, u"100 ms"_s);
}

void measureBesideFloods(const ServerProcess& server) {
    const LoadRoom room(server.hostPort(), u"honest"_s, 1);
    const QString& userName = room.userNames.constFirst();
    const auto client = server.logIn(userName);
    const auto measure = [&](const QString& flood) {
        QThread::sleep(3); // until it is in full flow
        const QDeadlineTimer end(5000);
        measurePingAndPost(u"beside "_s + flood, client.get(), room.roomId,
                           [&end] { return end.hasExpired(); });
        measureMedian(
            u"    log-in"_s, 20, [&](int) { server.logIn(userName); }, u"500 ms"_s);
    };
    {
        const PingFlood flood(server.hostPort(), 300);
        measure(u"300 strangers who ping"_s);
    }
    const GreetingFlood flood(server.hostPort());
    measure(u"100 greetings a second"_s);
}

void measureConnections(const ServerProcess& server, Crowd* crowd) {
    constexpr int count = 4000;
    const QStringList userNames =
        LoadRoom::importUsers(server.logIn(u"admin"_s).get(), u"loner"_s, count, {});
    const double memoryBefore = residentKibibytes(server);
    const double processorBefore = processorSeconds(server);
    for (int i = 0; i < count; i += 100) {
        crowd->logIn(userNames.mid(i, 100));
        while (!crowd->areAllIn())
            QThread::msleep(1);
    }
    print(u"processor time for one TLS connection and log-in"_s,
          u"%1 ms"_s.arg((processorSeconds(server) - processorBefore) * 1000 / count, 0, 'f', 2),
          u"the key's own cost"_s);
    print(u"memory for each idle client"_s,
          u"%1 KiB"_s.arg((residentKibibytes(server) - memoryBefore) / count, 0, 'f', 1), u"90 KiB"_s);
}

void measureReturn(const ServerProcess& server, Crowd* crowd) {
    constexpr int count = 5000;
    const LoadRoom room(server.hostPort(), u"witness"_s, 1);
    const auto witness = server.logIn(room.userNames.constFirst());
    const LoadRoom colleagues(server.hostPort(), u"colleague"_s, count);
    QElapsedTimer timer;
    timer.start();
    crowd->logIn(colleagues.userNames);
    measurePingAndPost(u"while %1 colleagues come back at once"_s.arg(count), witness.get(), room.roomId,
                       [crowd] { return crowd->areAllIn(); });
    print(u"    until all are in"_s, u"%1 s"_s.arg(double(timer.elapsed()) * 1e-3, 0, 'f', 1), u"60 s"_s);
}

void measureBesideCrowd(const ServerProcess& server, Audience* audience) {
    constexpr int seconds = 15; // in which each pings once
    QThread::sleep(5);          // until all have heard of the last who came
    const double processorBefore = processorSeconds(server);
    QThread::sleep(seconds);
    print(u"these 9000 only ping: processor time"_s,
          u"%1 cores"_s.arg((processorSeconds(server) - processorBefore) / seconds, 0, 'f', 2),
          u"0.2 cores"_s);
    measureThroughput(audience, server, u"    ten people talk meanwhile"_s, 10, 1000, 1,
                      u"as without them"_s);
}

// All the processor time of the server in a second in which each of the clients asks once.
template <class Ask>
double processorMillisecondsASecond(const ServerProcess& server,
                                    const std::vector<std::unique_ptr<ProtocolClient>>& clients, Ask ask) {
    constexpr int seconds = 5;
    const double processorBefore = processorSeconds(server);
    QElapsedTimer timer;
    timer.start();
    for (int second = 1; second <= seconds; ++second) {
        for (const auto& client : clients)
            ask(client.get());
        QThread::msleep(qMax<qint64>(0, second * 1000 - timer.elapsed()));
    }
    return (processorSeconds(server) - processorBefore) * 1000 / seconds;
}

void measureHealthRequests(const ServerProcess& server) {
    std::vector<std::unique_ptr<ProtocolClient>> administrators(100);
    for (auto& administrator : administrators)
        administrator = server.logIn(u"admin"_s);
    const double ping = processorMillisecondsASecond(server, administrators, [](ProtocolClient* client) {
        client->ask<TcpPingResponse>(TcpPingRequest(Request::nextRequestId(), 0, 0));
    });
    const double health = processorMillisecondsASecond(server, administrators, [](ProtocolClient* client) {
        client->ask<ServerHealthResponse>(ServerHealthRequest(Request::nextRequestId()));
    });
    print(u"a hundred administrators watch the server: processor time"_s, u"%1 ms/s"_s.arg(health, 0, 'f', 1),
          u"%1 ms/s, as for pings"_s.arg(ping, 0, 'f', 1));
}

} // namespace

// Measures a real server process on a new storage directory, everything stored.
int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    if (argc != 2)
        qFatal("Usage: halcor_load_test SERVER_PROGRAM");
    const QString serverProgram = QString::fromLocal8Bit(argv[1]);
    print(u"job (a room of %1)"_s.arg(MemberCount), u"measured"_s, u"aim"_s);
    measureGrownServer(serverProgram);

    ServerProcess server(serverProgram);
    server.startWithAdministrator(); // with the limit that it finds on any machine
    allowOpenFiles(10'000);

    measureHealthRequests(server);
    Audience audience(server.hostPort(), u"member"_s, MemberCount);
    measureMedian(
        u"one sender, the next message when all have the last: median"_s, 500,
        [&audience](int) { audience.talk(1, 1, 1); }, u"1.3 ms"_s);
    measureThroughput(&audience, server, u"ten people talk, one message each under way"_s, 10, 1000, 1,
                      u"4000 messages/s"_s);
    measureThroughput(&audience, server, u"one sender, 256 messages under way"_s, 1, 100'000, 256,
                      u"20000 messages/s"_s);
    measureVoice(server);
    measurePresence(server);
    measureFileTransfers(server);
    measureBesideFloods(server);
    Crowd crowd(server.hostPort());
    measureConnections(server, &crowd);
    measureReturn(server, &crowd);
    measureBesideCrowd(server, &audience);
    return 0;
}
