#include "PushRequestPoster.h"

#include "NetworkToStringHelper.h"
#include "PushConnection.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkReply>

#include <functional>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

constexpr std::chrono::milliseconds MaxIdleTime = 1min;
constexpr int MaxRunningRequests = 100;
constexpr int MaxAttempts = 5;

} // namespace

namespace push_notification_sender_impl {

PushRequestPoster::PushRequestPoster(QObject* parent, std::chrono::milliseconds transferTimeout)
    : QObject(parent), m_transferTimeout(transferTimeout) {}

bool PushRequestPoster::isBusy() const {
    return m_runningRequests >= MaxRunningRequests;
}

void PushRequestPoster::post(QNetworkRequest request, const QJsonObject& body) {
    if (!m_sinceLastRequest.isValid() || m_sinceLastRequest.hasExpired(MaxIdleTime.count()))
        renewConnection();
    m_sinceLastRequest.start();

    request.setTransferTimeout(int(m_transferTimeout.count()));
    send(request, QJsonDocument(body).toJson(), MaxAttempts);
}

void PushRequestPoster::send(const QNetworkRequest& request, const QByteArray& body, int attempts) {
    QNetworkReply* reply = m_connection->post(request, body);
    ++m_runningRequests;
    connect(reply, &QObject::destroyed, this, [this] {
        --m_runningRequests;
        Q_EMIT requestFinished();
    });
    connect(reply, &QNetworkReply::sslErrors, this, [this](const QList<QSslError>& errors) {
        m_failureLog.critical(NetworkToStringHelper::toString(errors));
    });
    connect(reply, &QNetworkReply::finished, this, [=, this, connection = m_connection] {
        const QNetworkReply::NetworkError error = reply->error();
        // Those that still waited here when the service left get a ProtocolUnknownError.
        const bool isReturned = error == QNetworkReply::ContentReSendError ||
                                error == QNetworkReply::ProtocolUnknownError || connection->isAbandoned();
        // Qt goes on using a connection that swallows everything, and one that takes no more requests.
        if ((isReturned || error == QNetworkReply::OperationCanceledError) && connection == m_connection)
            renewConnection();
        if (isReturned && attempts > 1)
            send(request, body, attempts - 1);
        else if (error != QNetworkReply::NoError)
            m_failureLog.warning("Cannot send push notification: "_L1 +
                                 NetworkToStringHelper::failureOf(reply));
    });
}

// A firewall that has forgotten an idle connection swallows everything sent over it. Clearing
// the connections would also end the requests that run, so those keep the old ones.
void PushRequestPoster::renewConnection() {
    m_connection = {new PushConnection(this), std::mem_fn(&QObject::deleteLater)};
}

} // namespace push_notification_sender_impl
