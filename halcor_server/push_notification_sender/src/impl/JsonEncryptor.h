#pragma once

#include <QJsonObject>

namespace push_notification_sender_impl {

class PushFailureLog;

// What only the device may read, and the push service in between may not.
class JsonEncryptor {
public:
    // Empty, and noted in the log, when the key has the wrong size.
    static QString encryptPayload(const QJsonObject& payload, const QByteArray& key,
                                  PushFailureLog* failureLog);
};

} // namespace push_notification_sender_impl
