/*
 * Checks call and diagnostics messages in bytes, as text and after reading. Several tests build an
 * ArgList by hand, element by element, to imitate an older or faulty peer that the message
 * constructors could not produce. Where reading should be tolerant, LogCapture also proves that
 * nothing was logged. The messages differ in what they forgive: some turn unreadable elements into
 * zero or null, while server health refuses the whole response.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "call/CallEndedEvent.h"
#include "call/EndCallRequest.h"
#include "call/StartCallRequest.h"
#include "diagnostics/ClearStorageCacheRequest.h"
#include "diagnostics/SetUserSessionDiagnosticSettingsRequest.h"
#include "diagnostics/SimulateServerCrashRequest.h"
#include "diagnostics/ping/PingScoresResponse.h"
#include "diagnostics/ping/PingTimesResponse.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsResponse.h"
#include "diagnostics/server_health/ServerHealthResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class CallAndDiagnosticsMessagesTest : public QObject {
    Q_OBJECT

    static HalcorServerHealth health() {
        // All values differ, so two swapped fields would show up in the compared texts. The
        // fractions are powers of two, which floating point holds exactly.
        return HalcorServerHealth(1, 2, 3, 4, 5, 6, 7, 8, 9, 0.5, 0.25, 0.125, 10, 11, 12, 13);
    }

private Q_SLOTS:
    void callMessages() {
        // The bytes a9 01 are 0x01a9, message number 425. The caller, 3, comes last, behind the
        // reason, while the user who ended the call, 4, follows the room.
        QCOMPARE(CallEndedEvent(7, 4, CallEndReason::CallDeclined, 3).toByteArray(false),
                 QByteArray::fromHex("a901 080700000000000000 080400000000000000 0203 080300000000000000"));
        QCOMPARE(EndCallRequest(5, 7, 3, CallEndReason::CallDeclined).toString(),
                 u"EndCallRequest[m_requestId=5, m_roomId=7, m_callerUserId=3, "
                 "m_callEndReason.name()=CallDeclined]"_s);
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(7);
        // The callees form a set: the second 5 vanishes and the text lists the ids in ascending
        // order.
        args.appendInt64List(QList<qint64>{5, 3, 5, 1});
        QCOMPARE(StartCallRequest::fromArgs(args).toString(),
                 u"StartCallRequest[requestId()=1, m_roomId=7, m_calleeUserIds={1,3,5}]"_s);
    }

    void pingScores() {
        const QMultiMap<qint64, PingScore> scores{{9, PingScore(-1, 2)}, {4, PingScore(3, 4)}};
        const PingScoresResponse response(1, scores);
        // The byte array is 0x18 = 24 bytes long: two records of 12, each an Int64 id and two
        // Int16 numbers. They are sorted by id, so 4 precedes 9, and -1 is written as ffff.
        QCOMPARE(response.toByteArray(false),
                 QByteArray::fromHex("9600 0601000000 1818000000 0400000000000000 0300 0400 "
                                     "0900000000000000 ffff 0200"));
        QVERIFY(response.toString().endsWith(
            u", 4=%1, 9=%2]"_s.arg(PingScore(3, 4).toString(), PingScore(-1, 2).toString())));
        QByteArray bytes;
        QVERIFY(response.toArgs().getByteArray(1, &bytes));
        ArgList args;
        args.appendInt32(1);
        // The four extra bytes are too few for another 12-byte record and are ignored without
        // harming the two whole ones.
        args.appendByteArray(bytes + "rest");
        QCOMPARE(PingScoresResponse::fromArgs(args).toString(), response.toString());
    }

    void pingTimesForgiveDamagedEntries() {
        PingTimes times;
        // One user may have several lists. The list inserted last, {3}, is written first, so the
        // order under one key is part of what this test fixes.
        times.insert(7, {1, -2});
        times.insert(7, {3});
        const PingTimesResponse response(5, times);
        ArgList expected;
        expected.appendInt32(5);
        expected.appendInt64(7);
        expected.appendInt16List({3});
        expected.appendInt64(7);
        expected.appendInt16List({1, -2});
        QCOMPARE(response.toArgs().data(), expected.data());

        LogCapture log;
        ArgList args;
        args.appendInt32(5);
        // With the request id alone there are no pairs to read, which gives an empty map and not a
        // refusal.
        QVERIFY(PingTimesResponse::fromArgs(args).pingTimes().isEmpty());
        // A string in place of the user id makes the id 0, but its list {1, 2} is kept. The final
        // id 7 has no list behind it and gets an empty one.
        args.appendString(u"x"_s);
        args.appendInt16List({1, 2});
        args.appendInt64(7);
        const PingTimes read = PingTimesResponse::fromArgs(args).pingTimes();
        QCOMPARE(read.size(), 2);
        QCOMPARE(read.value(0), QList<qint16>({1, 2}));
        QVERIFY(read.contains(7) && read.value(7).isEmpty());
        QCOMPARE(log.take(), QStringList());
    }

    void requestsThatReadAnything() {
        LogCapture log;
        // Even an empty argument list gives a request that is not null; its id is then 0.
        const ClearStorageCacheRequest clear = ClearStorageCacheRequest::fromArgs(ArgList());
        QVERIFY(!clear.isNull() && clear.requestId() == 0);
        ArgList args;
        args.appendInt32(8);
        // The thread type is expected as an Int8, so this Int32 is passed over and the type stays
        // 0.
        args.appendInt32(1);
        const SimulateServerCrashRequest crash = SimulateServerCrashRequest::fromArgs(args);
        QVERIFY(!crash.isNull() && crash.requestId() == 8 && crash.crashThreadType() == 0);
        QCOMPARE(log.take(), QStringList());
    }

    void settingsThatCannotBeReadAreNull() {
        ArgList args;
        args.appendInt32(1);
        // Unlike a missing element, an empty byte array is accepted: the request stands and only
        // its settings are null.
        args.appendByteArray(QByteArray());
        const auto request = SetUserSessionDiagnosticSettingsRequest::fromArgs(args);
        QVERIFY(!request.isNull() && request.userSessionDiagnosticSettings().isNull());
    }

    void serverHealth() {
        const ServerHealthResponse response(1, health(), u"1.2"_s, 21, 21, 99, 3, 2);
        const ArgList args = response.toArgs();
        QCOMPARE(ServerHealthResponse::fromArgs(args).toString(), response.toString());
        QByteArray record;
        QVERIFY(args.getByteArray(1, &record));
        // Builds a response that ends after the two protocol versions, the shortest form a server
        // may send.
        const auto withRecord = [](const QByteArray& bytes) {
            ArgList list;
            list.appendInt32(1);
            list.appendByteArray(bytes);
            list.appendString(u"1.2"_s);
            list.appendInt16(21);
            list.appendInt16(21);
            return list;
        };
        ArgList oldServer = withRecord(record);
        // Uptime, connections and sessions are read together or not at all. With the 99 alone, the
        // uptime still comes out as 0.
        oldServer.appendInt64(99);
        const ServerHealthResponse old = ServerHealthResponse::fromArgs(oldServer);
        QVERIFY(!old.isNull() && old.halcorServerUptimeInMillis() == 0);

        LogCapture log;
        // Empty bytes are refused like damaged ones, so the health record cannot be null in an
        // accepted response.
        for (const QByteArray& bytes : {QByteArray(), "no record"_ba}) {
            QVERIFY(ServerHealthResponse::fromArgs(withRecord(bytes)).isNull());
            QCOMPARE(log.take().last(), u"Cannot create HalcorServerHealth from QByteArray"_s);
        }
    }

    void crashReportsStayOutOfTheLog() {
        // The text gives the number of reports, 2, and leaves out their contents, which may be
        // long.
        QCOMPARE(ServerCrashReportsResponse(1, {u"a"_s, u"b"_s}).toString(),
                 u"ServerCrashReportsResponse[m_requestId=1, m_error=ResponseError[m_errorCode=0, "
                 "m_errorText=], error()=ResponseError[m_errorCode=0, m_errorText=], "
                 "m_crashReports.size()=2]"_s);
    }
};

REGISTER_TEST(CallAndDiagnosticsMessagesTest)
#include "CallAndDiagnosticsMessagesTest.moc"
