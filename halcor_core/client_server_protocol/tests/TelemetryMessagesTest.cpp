/*
 * Pins the bytes of two telemetry messages and the debug text of a third, all built in memory
 * without a reading step.
 */
#include "TestRegistry.h"
#include "telemetry/SetTelemetryEventsEnabledRequest.h"
#include "telemetry/TelemetrySnapshotEvent.h"
#include "telemetry/TelemetrySnapshotsResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class TelemetryMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void exactBytes() {
        TelemetrySnapshot snapshot;
        snapshot.m_tcpConnectionCount = 12;
        // The outer record has 13 bytes (0d): 3 for a zero, 5 for the header of an inner byte
        // array and 5 for the number 12 inside it.
        QCOMPARE(TelemetrySnapshotEvent(snapshot).toByteArray(false),
                 QByteArray::fromHex("8701 180d000000 040000 1805000000 060c000000"));
        QCOMPARE(TelemetrySnapshotsResponse(9).toByteArray(false), QByteArray::fromHex("8601 0609000000"));
    }

    void debugTextLeavesOutTheRequestId() {
        QCOMPARE(SetTelemetryEventsEnabledRequest(2, true).toString(),
                 u"SetTelemetryEventsEnabledRequest[m_isTelemetryEventsEnabled=true]"_s);
    }
};

REGISTER_TEST(TelemetryMessagesTest)

#include "TelemetryMessagesTest.moc"
