/*
 * Turns a JSON object into compact text, encrypts it and returns it as Base64, which fits into a
 * JSON string.
 */
#include "JsonEncryptor.h"

#include "AesCrypt.h"
#include "PushFailureLog.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

namespace push_notification_sender_impl {

QString JsonEncryptor::encryptPayload(const QJsonObject& payload, const QByteArray& key,
                                      PushFailureLog* failureLog) {
    // Both push clients still send the notification then, with an empty string in place of the
    // ciphertext.
    if (key.size() != AesCrypt::KeySize) {
        failureLog->critical(u"Invalid crypt key size."_s);
        return QString();
    }
    const QByteArray json = QJsonDocument(payload).toJson(QJsonDocument::Compact);
    return QString::fromLatin1(AesCrypt().encrypt(json, key).toBase64());
}

} // namespace push_notification_sender_impl
