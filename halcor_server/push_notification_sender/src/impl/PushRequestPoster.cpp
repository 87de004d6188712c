#include "PushRequestPoster.h"

#include "NetworkToStringHelper.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QMetaEnum>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

constexpr std::chrono::milliseconds MaxIdleTime = 1min;
constexpr qint64 MaxLoggedAnswerSize = 4096;

} // namespace

namespace push_notification_sender_impl {

PushRequestPoster::PushRequestPoster(QObject* parent, std::chrono::milliseconds transferTimeout,
                                     int maxPendingRequests)
    : QObject(parent), m_transferTimeout(transferTimeout), m_maxPendingRequests(maxPendingRequests) {}

void PushRequestPoster::post(QNetworkRequest request, const QJsonObject& body) {
    // While a service is stuck, a busy day would otherwise fill the memory.
    if (m_pendingRequests >= m_maxPendingRequests) {
        m_failureLog.warning(u"Too many push notifications wait for their service; new ones are dropped."_s);
        return;
    }
    if (!m_sinceLastRequest.isValid() || m_sinceLastRequest.hasExpired(MaxIdleTime.count()))
        renewConnections();
    m_sinceLastRequest.start();

    request.setTransferTimeout(int(m_transferTimeout.count()));
    QNetworkReply* reply = m_networkAccessManager->post(request, QJsonDocument(body).toJson());
    ++m_pendingRequests;
    connect(reply, &QObject::destroyed, this, [this] { --m_pendingRequests; });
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
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    const QByteArray reason =
        status ? QByteArray::number(status)
               : QMetaEnum::fromType<QNetworkReply::NetworkError>().valueToKey(reply->error());
    // An aborted reply is closed already.
    const QByteArray answer = reply->isOpen() ? reply->read(MaxLoggedAnswerSize).simplified() : QByteArray();
    // Qt's own text names the whole URL, and an iPhone's ends in the device's token.
    m_failureLog.warning("Cannot send push notification: "_L1 + reply->url().host() + u' ' +
                         QString::fromUtf8(reason) + "; "_L1 + QString::fromUtf8(answer));
}

} // namespace push_notification_sender_impl
