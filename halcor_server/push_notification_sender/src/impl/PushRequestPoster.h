#pragma once

#include <QElapsedTimer>
#include <QObject>

#include <chrono>

class QNetworkAccessManager;
class QNetworkReply;
class QNetworkRequest;

namespace push_notification_sender_impl {

// Sends requests and logs the failures; nobody waits for the answers.
class PushRequestPoster : public QObject {
    Q_OBJECT

public:
    explicit PushRequestPoster(QObject* parent,
                               std::chrono::milliseconds transferTimeout = std::chrono::seconds(30));

    void post(QNetworkRequest request, const QJsonObject& body);

private:
    void renewConnections();
    void onFinished(QNetworkReply* reply);

    const std::chrono::milliseconds m_transferTimeout;
    QNetworkAccessManager* m_networkAccessManager = nullptr;
    QElapsedTimer m_sinceLastRequest;
};

} // namespace push_notification_sender_impl
