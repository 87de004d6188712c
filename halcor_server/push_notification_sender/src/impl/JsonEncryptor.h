#pragma once

#include <QJsonObject>

namespace push_notification_sender_impl {

// What only the device may read, and the push service in between may not.
class JsonEncryptor {
public:
    // Empty, after a log line, when the key has the wrong size.
    static QString encryptPayload(const QJsonObject& payload, const QByteArray& key);
};

} // namespace push_notification_sender_impl
