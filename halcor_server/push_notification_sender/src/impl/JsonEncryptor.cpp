#include "JsonEncryptor.h"

#include "AesCrypt.h"

#include <QJsonDocument>

namespace push_notification_sender_impl {

QString JsonEncryptor::encryptPayload(const QJsonObject& payload, const QByteArray& key) {
    const QByteArray json = QJsonDocument(payload).toJson(QJsonDocument::Compact);
    return QString::fromLatin1(AesCrypt().encrypt(json, key).toBase64());
}

} // namespace push_notification_sender_impl
