/*
 * Checks the log lines of NetworkMessageStatistician: the warning about a slow message, the sums
 * and their order, and the measuring between start and finish. The tests call dump() themselves,
 * as its timer would take a minute.
 */
#include "NetworkMessageStatistician.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;
using client_server_protocol::NetworkMessageType;

class NetworkMessageStatisticianTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void sumsUpAndNamesWhatIsSlow() {
        LogCapture log;
        NetworkMessageStatistician statistician(u"[TCP] NetworkMessageStatistician"_s, nullptr);
        statistician.add(NetworkMessageType::TcpPingRequest, 1'000'000);
        // One nanosecond below the limit, so no warning; the next message meets it exactly and
        // gets one.
        statistician.add(NetworkMessageType::LoginRequest, 50'999'999);
        QCOMPARE(log.take(), QStringList());
        statistician.add(NetworkMessageType::TcpPingRequest, 51'000'000);
        QCOMPARE(log.take(), QStringList(u"51 milliseconds by processing: TcpPingRequest"_s));

        statistician.dump();
        statistician.dump();
        // The pings sum up to 1 + 51 = 52 milliseconds and come first, as the larger sum. The
        // log-in's 50.999999 are cut to 50. The second dump shows that the first has cleared the
        // sums.
        QCOMPARE(log.take(),
                 QStringList({u"[TCP] NetworkMessageStatistician[TcpPingRequest:2:52, LoginRequest:1:50]"_s,
                              u"[TCP] NetworkMessageStatistician[]"_s}));
    }

    void measuresFromTheStartOfEachMessage() {
        NetworkMessageStatistician statistician(u"name"_s, nullptr);
        statistician.onProcessingStarted();
        QTest::qSleep(60);
        LogCapture log;
        statistician.onProcessingFinished(NetworkMessageType::LoginRequest);
        // value(0) yields an empty string when nothing was logged, so the check below fails
        // instead of reading past the end.
        const QString line = log.take().value(0);
        QVERIFY2(line.endsWith("milliseconds by processing: LoginRequest"_L1), qPrintable(line));
        QVERIFY(line.section(u' ', 0, 0).toInt() >= 60);
    }
};

REGISTER_TEST(NetworkMessageStatisticianTest)
#include "NetworkMessageStatisticianTest.moc"
