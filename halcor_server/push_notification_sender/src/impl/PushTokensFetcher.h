#pragma once

#include "PushTokens.h"

#include <QObject>

class QNetworkReply;
class QUrl;

namespace push_notification_sender_impl {

// Asks the push-token service once.
class PushTokensFetcher : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void startAndDeleteLater(const QUrl& pushTokenServerUrl);

Q_SIGNALS:
    // Only when the service has answered.
    void done(const PushTokens& pushTokens);

private:
    void onTokensReplyFinished(QNetworkReply* reply);
};

} // namespace push_notification_sender_impl
