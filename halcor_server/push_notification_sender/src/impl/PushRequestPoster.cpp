#include "PushRequestPoster.h"

#include "NetworkToStringHelper.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

constexpr std::chrono::milliseconds MaxIdleTime = 1min;
constexpr int MaxRunningRequests = 100;

} // namespace

namespace push_notification_sender_impl {

PushRequestPoster::PushRequestPoster(QObject* parent, std::chrono::milliseconds transferTimeout)
    : QObject(parent), m_transferTimeout(transferTimeout) {}

bool PushRequestPoster::isBusy() const {
    return m_runningRequests >= MaxRunningRequests;
}

void PushRequestPoster::post(QNetworkRequest request, const QJsonObject& body) {
    if (!m_sinceLastRequest.isValid() || m_sinceLastRequest.hasExpired(MaxIdleTime.count()))
        renewConnections();
    m_sinceLastRequest.start();

    request.setTransferTimeout(int(m_transferTimeout.count()));
    QNetworkReply* reply = m_networkAccessManager->post(request, QJsonDocument(body).toJson());
    ++m_runningRequests;
    connect(reply, &QObject::destroyed, this, [this] {
        --m_runningRequests;
        Q_EMIT requestFinished();
    });
    connect(reply, &QNetworkReply::sslErrors, this, [this](const QList<QSslError>& errors) {
        m_failureLog.critical(NetworkToStringHelper::toString(errors));
    });
    connect(reply, &QNetworkReply::finished, this, [this, reply] { onFinished(reply); });
}

// A firewall that has forgotten an idle connection swallows everything sent over it. Clearing
// the connections would also end the requests that run, so those keep the old ones for a while.
void PushRequestPoster::renewConnections() {
    if (m_networkAccessManager)
        QTimer::singleShot(2 * m_transferTimeout, m_networkAccessManager, &QObject::deleteLater);
    m_networkAccessManager = new QNetworkAccessManager(this);
    m_networkAccessManager->setAutoDeleteReplies(true);
}

void PushRequestPoster::onFinished(QNetworkReply* reply) {
    if (reply->error() == QNetworkReply::NoError)
        return;
    if (reply->error() == QNetworkReply::OperationCanceledError && reply->manager() == m_networkAccessManager)
        renewConnections();
    m_failureLog.warning("Cannot send push notification: "_L1 + NetworkToStringHelper::failureOf(reply));
}

} // namespace push_notification_sender_impl
