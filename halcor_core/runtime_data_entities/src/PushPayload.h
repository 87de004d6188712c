#pragma once

#include "NamedEnum.h"

#include <QByteArray>
#include <QJsonObject>
#include <QString>

class PushPayloadType : public NamedEnum<PushPayloadType> {
public:
    enum Value : qint8 { Test = 1, TextMessage = 2, Nudge = 3, VoIp = 4 };

    constexpr PushPayloadType(Value value) : NamedEnum(value) {}
};

// What one push notification tells its recipient's client.
// The push services of other companies see its non-sensitive part in the clear;
// the whole travels encrypted, and only to devices that can decrypt it.
class PushPayload {
public:
    virtual ~PushPayload() = default;

    virtual QString toString() const;
    virtual QJsonObject nonsensitiveDataToJson() const;
    virtual QJsonObject toJson() const;

    PushPayloadType type() const { return m_type; }
    const QByteArray& serverId() const { return m_serverId; }
    qint64 recipientUserId() const { return m_recipientUserId; }

protected:
    PushPayload(PushPayloadType type, const QByteArray& serverId, qint64 recipientUserId)
        : m_type(type), m_serverId(serverId), m_recipientUserId(recipientUserId) {}

private:
    PushPayloadType m_type;
    QByteArray m_serverId;
    qint64 m_recipientUserId;
};

// A payload that the device shows as a title and a text. Devices that cannot
// decrypt these show the default body of the payload's class.
class VisiblePushPayload : public PushPayload {
public:
    QString toString() const override;
    QJsonObject toJson() const override;

    const QString& title() const { return m_title; }
    const QString& body() const { return m_body; }

protected:
    VisiblePushPayload(PushPayloadType type, const QByteArray& serverId, qint64 recipientUserId,
                       const QString& title, const QString& body)
        : PushPayload(type, serverId, recipientUserId), m_title(title), m_body(body) {}

private:
    QString m_title;
    QString m_body;
};

class TestPushPayload : public VisiblePushPayload {
public:
    TestPushPayload(const QByteArray& serverId, qint64 recipientUserId, const QString& title,
                    const QString& body)
        : VisiblePushPayload(PushPayloadType::Test, serverId, recipientUserId, title, body) {}

    static const QString& defaultBody();

    QString toString() const override;
};

class TextMessagePushPayload : public VisiblePushPayload {
public:
    TextMessagePushPayload(const QByteArray& serverId, qint64 recipientUserId, const QString& title,
                           const QString& body, qint64 roomId, qint64 textMessageId)
        : VisiblePushPayload(PushPayloadType::TextMessage, serverId, recipientUserId, title, body),
          m_roomId(roomId),
          m_textMessageId(textMessageId) {}

    static const QString& defaultBody();

    QString toString() const override;
    QJsonObject nonsensitiveDataToJson() const override;

    qint64 roomId() const { return m_roomId; }
    qint64 textMessageId() const { return m_textMessageId; }

private:
    qint64 m_roomId;
    qint64 m_textMessageId;
};

class NudgePushPayload : public VisiblePushPayload {
public:
    NudgePushPayload(const QByteArray& serverId, qint64 recipientUserId, const QString& title,
                     const QString& body, qint64 roomId, qint64 senderUserId)
        : VisiblePushPayload(PushPayloadType::Nudge, serverId, recipientUserId, title, body),
          m_roomId(roomId),
          m_senderUserId(senderUserId) {}

    static const QString& defaultBody();

    QString toString() const override;
    QJsonObject nonsensitiveDataToJson() const override;

    qint64 roomId() const { return m_roomId; }
    qint64 senderUserId() const { return m_senderUserId; }

private:
    qint64 m_roomId;
    qint64 m_senderUserId;
};

// An incoming call; the recipient is the one being called.
class VoIpPushPayload : public PushPayload {
public:
    VoIpPushPayload(const QByteArray& serverId, qint64 recipientUserId, const QString& callerUserName,
                    qint64 callerUserId, qint64 roomId)
        : PushPayload(PushPayloadType::VoIp, serverId, recipientUserId),
          m_callerUserName(callerUserName),
          m_callerUserId(callerUserId),
          m_roomId(roomId) {}

    QString toString() const override;
    QJsonObject nonsensitiveDataToJson() const override;
    QJsonObject toJson() const override;

    const QString& callerUserName() const { return m_callerUserName; }
    qint64 callerUserId() const { return m_callerUserId; }
    qint64 roomId() const { return m_roomId; }

private:
    QString m_callerUserName;
    qint64 m_callerUserId;
    qint64 m_roomId;
};
