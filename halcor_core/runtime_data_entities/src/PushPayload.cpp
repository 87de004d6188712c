#include "PushPayload.h"

#include "ToStringHelper.h"

using namespace Qt::StringLiterals;

namespace {

// The push services accept text values only.
QString toText(qint64 number) {
    return QString::number(number);
}

QString toText(const QByteArray& bytes) {
    return QString::fromLatin1(bytes.toHex());
}

} // namespace

QString PushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_type", m_type.value())
        .append("m_serverId", m_serverId)
        .append("m_recipientUserId", m_recipientUserId)
        .toString();
}

QJsonObject PushPayload::nonsensitiveDataToJson() const {
    return {{u"type"_s, toText(m_type.value())},
            {u"serverId"_s, toText(m_serverId)},
            {u"recipientUserId"_s, toText(m_recipientUserId)}};
}

QJsonObject PushPayload::toJson() const {
    return PushPayload::nonsensitiveDataToJson();
}

QString VisiblePushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO, PushPayload::toString())
        .append("m_title", m_title)
        .append("m_body", m_body)
        .toString();
}

QJsonObject VisiblePushPayload::toJson() const {
    QJsonObject json = nonsensitiveDataToJson();
    json["title"_L1] = m_title;
    json["body"_L1] = m_body;
    return json;
}

const QString& TestPushPayload::defaultBody() {
    static const QString text = u"Test Push Notification"_s;
    return text;
}

QString TestPushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO, VisiblePushPayload::toString()).toString();
}

const QString& TextMessagePushPayload::defaultBody() {
    static const QString text = u"You have a new message"_s;
    return text;
}

QString TextMessagePushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO, VisiblePushPayload::toString())
        .append("m_roomId", m_roomId)
        .append("m_textMessageId", m_textMessageId)
        .toString();
}

QJsonObject TextMessagePushPayload::nonsensitiveDataToJson() const {
    QJsonObject json = PushPayload::nonsensitiveDataToJson();
    json["roomId"_L1] = toText(m_roomId);
    json["textMessageId"_L1] = toText(m_textMessageId);
    return json;
}

const QString& NudgePushPayload::defaultBody() {
    static const QString text = u"Someone is nudging you"_s;
    return text;
}

QString NudgePushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO, VisiblePushPayload::toString())
        .append("m_roomId", m_roomId)
        .append("m_senderUserId", m_senderUserId)
        .toString();
}

QJsonObject NudgePushPayload::nonsensitiveDataToJson() const {
    QJsonObject json = PushPayload::nonsensitiveDataToJson();
    json["roomId"_L1] = toText(m_roomId);
    json["senderUserId"_L1] = toText(m_senderUserId);
    return json;
}

QString VoIpPushPayload::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO, PushPayload::toString())
        .append("m_callerUserName", m_callerUserName)
        .append("m_callerUserId", m_callerUserId)
        .append("m_roomId", m_roomId)
        .toString();
}

QJsonObject VoIpPushPayload::nonsensitiveDataToJson() const {
    return {{u"type"_s, toText(type().value())},
            {u"serverId"_s, toText(serverId())},
            {u"callerUserId"_s, toText(m_callerUserId)},
            {u"calleeUserId"_s, toText(recipientUserId())},
            {u"roomId"_s, toText(m_roomId)}};
}

QJsonObject VoIpPushPayload::toJson() const {
    QJsonObject json = PushPayload::toJson();
    json["callkit.messageType"_L1] = u"incoming-call"_s;
    json["callkit.serverId"_L1] = toText(serverId());
    json["callkit.callerUserId"_L1] = toText(m_callerUserId);
    json["callkit.calleeUserId"_L1] = toText(recipientUserId());
    json["callkit.roomId"_L1] = toText(m_roomId);
    if (!m_callerUserName.isEmpty())
        json["callkit.callerUserName"_L1] = m_callerUserName;
    return json;
}
