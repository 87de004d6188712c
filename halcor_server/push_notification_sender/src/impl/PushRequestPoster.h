#pragma once

#include "PushFailureLog.h"

#include <QElapsedTimer>
#include <QObject>

#include <chrono>
#include <memory>

class QNetworkRequest;

namespace push_notification_sender_impl {

class PushConnection;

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
    // What a service has not read before it closes a connection is sent again.
    void send(const QNetworkRequest& request, const QByteArray& body, int attempts);
    void renewConnection();

    const std::chrono::milliseconds m_transferTimeout;
    int m_runningRequests = 0;
    std::shared_ptr<PushConnection> m_connection; // also held by its requests
    QElapsedTimer m_sinceLastRequest;
    PushFailureLog m_failureLog;
};

} // namespace push_notification_sender_impl
