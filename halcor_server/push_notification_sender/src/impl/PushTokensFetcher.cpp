#include "PushTokensFetcher.h"

#include "PushTokenServerReply.h"

#include <QCoreApplication>
#include <QDebug>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>
#include <QUrlQuery>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace push_notification_sender_impl {

void PushTokensFetcher::startAndDeleteLater(const QUrl& pushTokenServerUrl) {
    QUrl url = pushTokenServerUrl;
    url.setPath(u"/pushtoken/api/v1/push_tokens"_s);
    url.setQuery(QUrlQuery{{u"halcor-version"_s, QCoreApplication::applicationVersion()}});

    QNetworkReply* reply = (new QNetworkAccessManager(this))->get(QNetworkRequest(url));
    connect(reply, &QNetworkReply::finished, this, [this, reply] { onTokensReplyFinished(reply); });
    QTimer::singleShot(1500ms, reply, &QNetworkReply::abort);
}

void PushTokensFetcher::onTokensReplyFinished(QNetworkReply* reply) {
    deleteLater();
    if (reply->error() != QNetworkReply::NoError) {
        qWarning().noquote().nospace()
            << "Can't access the pushtoken API at: \"" << reply->url().toString(QUrl::RemoveQuery)
            << "\". Likely you need to open this address in the firewall."
            << " Push notifications for mobile clients will not work until this issue is resolved.";
        return;
    }
    const PushTokenServerReply answer = PushTokenServerReply::fromJson(reply->readAll());
    if (!(answer.error() == PushTokenServerError::NoError))
        qWarning() << "The push-token service reports error" << answer.error().value()
                   << answer.errorDetails();
    qDebug() << "Push tokens received successfully from pushtoken server";
    Q_EMIT done(answer.pushTokens());
}

} // namespace push_notification_sender_impl
