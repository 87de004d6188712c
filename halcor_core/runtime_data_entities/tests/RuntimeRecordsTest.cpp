#include "HalcorAudioFrame.h"
#include "HalcorServerHealth.h"
#include "HalcorVideoFrame.h"
#include "LogCapture.h"
#include "PresenceStatus.h"
#include "SvcVideoFrame.h"
#include "TelemetrySnapshot.h"
#include "TestRegistry.h"
#include "UserIntercomSummary.h"
#include "UserSessionDiagnosticSettings.h"
#include "UserSessionInfo.h"

using namespace Qt::StringLiterals;

class RuntimeRecordsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void presenceStatusNumbers() {
        LogCapture log;
        for (const int number : {0, 1, 2, 3, 5, 6, 7})
            QCOMPARE(PresenceStatus::fromInt(number).value(), number);
        QVERIFY(log.take().isEmpty());
        QCOMPARE(PresenceStatus::fromInt(4).value(), 0);
        QCOMPARE(PresenceStatus(static_cast<PresenceStatus::Value>(4)).name(), u"4"_s);
        QCOMPARE(log.take(), QStringList({u"Unexpected intValue: 4"_s, u"Unhandled case: \"4\""_s}));
    }

    void telemetrySnapshotBytes() {
        TelemetrySnapshot snapshot;
        snapshot.m_tcpConnectionCount = 12;
        QCOMPARE(snapshot.toByteArray().toHex(), "04000018050000"
                                                 "00060c000000"_ba);
        QCOMPARE(TelemetrySnapshot::fromByteArray(snapshot.toByteArray()).m_tcpConnectionCount, 12);
        QCOMPARE(TelemetrySnapshot::fromByteArray(QByteArray()).m_tcpConnectionCount, 0);
        LogCapture log;
        QCOMPARE(TelemetrySnapshot::fromByteArray("?"_ba).m_tcpConnectionCount, 0);
        QCOMPARE(log.take(), QStringList(u"Wrong serializedTelemetrySnapshot format"_s));
    }

    void diagnosticSettingsBytes() {
        const UserSessionDiagnosticSettings settings(true, false, true);
        QCOMPARE(settings.toByteArray(), "\x01\x01\x01\x00\x01\x01"_ba);
        QCOMPARE(UserSessionDiagnosticSettings::fromByteArray(settings.toByteArray()), settings);
        QCOMPARE(UserSessionDiagnosticSettings::fromByteArray("\x01\x01\x01\x01"_ba),
                 UserSessionDiagnosticSettings(true, true, false));

        const UserSessionDiagnosticSettings null;
        QVERIFY(UserSessionDiagnosticSettings::fromByteArray(null.toByteArray()) != null);

        for (const QByteArray& malformed : {QByteArray(), "\x01\x01"_ba, "\x01\x01\x01\x01\x02\x01"_ba}) {
            LogCapture log;
            QCOMPARE(UserSessionDiagnosticSettings::fromByteArray(malformed), null);
            QCOMPARE(log.take().size(), 1);
        }
    }

    void intercomSummariesCompare() {
        const UserIntercomSummary summary(0, {}, {}, {}, {});
        QCOMPARE(UserIntercomSummary(), UserIntercomSummary());
        QVERIFY(summary != UserIntercomSummary());
        QVERIFY(summary != UserIntercomSummary(0, {}, {}, {}, {5}));
    }

    void debugTexts() {
        const std::pair<QString, QString> cases[] = {
            {HalcorServerHealth().toString(), u"QString HalcorServerHealth[Null]"_s},
            {HalcorServerHealth(1, 2, 3, -1, 5, 6, 7, 8, 9, 10.5, 0, 1.0 / 3, 13, 14, 15, 16).toString(),
             u"QString HalcorServerHealth[m_serverUptimeInMillis=1, m_samplingTimestampInMillis=2, "
             "m_totalDiskSpaceInBytes=3, m_freeDiskSpaceInBytes=-1, m_diskSpaceUsedByDatabaseInBytes=5, "
             "m_diskSpaceUsedByAttachmentsInBytes=6, m_totalRamInBytes=7, m_freeRamInBytes=8, "
             "m_ramUsedByCurrentProcessInBytes=9, m_totalCpuUsageInPercents=10.5, "
             "m_cpuUsageByCurrentProcessInPercents=0, m_cpuUsageByMainThreadInPercents=0.333333, "
             "m_tcpDataInputInBytesPerSecond=13, m_tcpDataOutputInBytesPerSecond=14, "
             "m_udpDataInputInBytesPerSecond=15, m_udpDataOutputInBytesPerSecond=16]"_s},
            {HalcorAudioFrame("abc"_ba, 65535, 4294967295).toString(),
             u"QString HalcorAudioFrame[m_encodedData.size()=3, m_rtpSequenceNumber=65535, m_rtpTimestamp=4294967295]"_s},
            {HalcorVideoFrame().toString(),
             u"QString HalcorVideoFrame[m_videoCodingFormat.name()=Undefined, m_encodedData.size()=0, "
             "m_streamIndex=-1, m_isKeyFrame=false, m_duration=0, m_presentationTimestamp=-1, "
             "m_decompressionTimestamp=-1, m_timestampsTimeBase=QSize[-1x-1], m_auxiliaryData.size()=0]"_s},
            {SvcVideoFrame(3, true, {{QSize(1, 2), 3, "a"_ba}, {QSize(2, 4), 3, "b"_ba}}, QSize(4, 8))
                 .toString(),
             u"QString SvcVideoFrame[m_sequenceNumber=3, m_isKeyFrame=true, m_layers.size()=2, m_originalSize=QSize[4x8]]"_s},
            {UserIntercomSummary(3, {2, 1}, {}, {4}, {5}).toString(),
             u"QString UserIntercomSummary[m_userId=3, m_roomIdsToReceiveAudioFrom.list()={1,2}, "
             "m_roomIdsToStreamAudioTo.list()={}, m_roomIdsToReceiveCameraFrom.list()={4}, "
             "m_roomIdsToStreamCameraTo.list()={5}]"_s},
            {UserSessionInfo("\xab"_ba, 5, 0x0a141e28, 3).toString(),
             u"QString UserSessionInfo[m_userSessionIdHash=ab, m_userSessionCreatedUtcInMillis=5, "
             "m_clientIpV4Address=10.20.30.40, m_clientType=3]"_s},
        };
        for (const auto& [actual, expected] : cases)
            QCOMPARE(actual, expected);
    }
};

REGISTER_TEST(RuntimeRecordsTest)

#include "RuntimeRecordsTest.moc"
