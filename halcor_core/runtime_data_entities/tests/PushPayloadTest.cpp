#include "PushPayload.h"
#include "TestRegistry.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

class PushPayloadTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The order of a JSON object's members in text is alphabetical.
    void json() {
        const QByteArray serverId = "\x0a\xff"_ba;
        const TestPushPayload test(serverId, 7, u"T"_s, u"B"_s);
        const TextMessagePushPayload message(serverId, 7, u"T"_s, u"B"_s, -8, 9);
        const NudgePushPayload nudge(serverId, 7, u"T"_s, u"B"_s, 8, 9);
        const VoIpPushPayload call(serverId, 7, u"Carol"_s, 9, 8);
        const VoIpPushPayload callOfUnnamed(serverId, 7, QString(), 9, 8);

        const std::tuple<const PushPayload&, const char*, const char*> cases[] = {
            {test, R"({"recipientUserId":"7","serverId":"0aff","type":"1"})",
             R"({"body":"B","recipientUserId":"7","serverId":"0aff","title":"T","type":"1"})"},
            {message,
             R"({"recipientUserId":"7","roomId":"-8","serverId":"0aff","textMessageId":"9","type":"2"})",
             R"({"body":"B","recipientUserId":"7","roomId":"-8","serverId":"0aff","textMessageId":"9","title":"T","type":"2"})"},
            {nudge, R"({"recipientUserId":"7","roomId":"8","senderUserId":"9","serverId":"0aff","type":"3"})",
             R"({"body":"B","recipientUserId":"7","roomId":"8","senderUserId":"9","serverId":"0aff","title":"T","type":"3"})"},
            {call, R"({"calleeUserId":"7","callerUserId":"9","roomId":"8","serverId":"0aff","type":"4"})",
             R"({"callkit.calleeUserId":"7","callkit.callerUserId":"9","callkit.callerUserName":"Carol",)"
             R"("callkit.messageType":"incoming-call","callkit.roomId":"8","callkit.serverId":"0aff",)"
             R"("recipientUserId":"7","serverId":"0aff","type":"4"})"},
            {callOfUnnamed,
             R"({"calleeUserId":"7","callerUserId":"9","roomId":"8","serverId":"0aff","type":"4"})",
             R"({"callkit.calleeUserId":"7","callkit.callerUserId":"9",)"
             R"("callkit.messageType":"incoming-call","callkit.roomId":"8","callkit.serverId":"0aff",)"
             R"("recipientUserId":"7","serverId":"0aff","type":"4"})"},
        };
        for (const auto& [payload, nonsensitive, all] : cases) {
            QCOMPARE(toText(payload.nonsensitiveDataToJson()), QByteArray(nonsensitive));
            QCOMPARE(toText(payload.toJson()), QByteArray(all));
        }
    }

    void debugTexts() {
        QCOMPARE(
            TestPushPayload("\x0a"_ba, 7, u"T"_s, u"B"_s).toString(),
            u"virtual QString TestPushPayload[m_type=1, m_serverId=0a, m_recipientUserId=7, m_title=T, m_body=B]"_s);
        QCOMPARE(NudgePushPayload("\x0a"_ba, 7, u"T"_s, u"B"_s, 8, 9).toString(),
                 u"virtual QString NudgePushPayload[m_type=3, m_serverId=0a, m_recipientUserId=7, m_title=T, "
                 u"m_body=B, "
                 "m_roomId=8, m_senderUserId=9]"_s);
    }

private:
    static QByteArray toText(const QJsonObject& json) {
        return QJsonDocument(json).toJson(QJsonDocument::Compact);
    }
};

REGISTER_TEST(PushPayloadTest)

#include "PushPayloadTest.moc"
