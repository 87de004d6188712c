#pragma once

#include "PushFailureLog.h"

#include <QElapsedTimer>
#include <QObject>

#include <chrono>
#include <memory>

class QNetworkAccessManager;
class QNetworkRequest;

namespace push_notification_sender_impl {

// Sends requests to one service and logs the failures; nobody waits for the answers.
class PushRequestPoster : public QObject {
    Q_OBJECT

public:
    explicit PushRequestPoster(QObject* parent,
                               std::chrono::milliseconds transferTimeout = std::chrono::seconds(30));

    void post(QNetworkRequest request, const QJsonObject& body);
    // Then it is better to wait until a request has finished.
    bool isBusy() const;
    PushFailureLog& failureLog() { return m_failureLog; }

Q_SIGNALS:
    void requestFinished();

private:
    // What a service hands back unread when it closes a connection is sent once more.
    void send(const QNetworkRequest& request, const QByteArray& body, bool mayBeRepeated);
    void renewConnections();

    const std::chrono::milliseconds m_transferTimeout;
    int m_runningRequests = 0;
    std::shared_ptr<QNetworkAccessManager> m_networkAccessManager; // also held by its requests
    QElapsedTimer m_sinceLastRequest;
    PushFailureLog m_failureLog;
};

} // namespace push_notification_sender_impl
