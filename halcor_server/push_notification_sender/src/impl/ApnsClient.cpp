/*
 * Turns a notification or a call into one request to APNs and hands it to the poster. Both send()
 * overloads check the device token they need, then build a JSON body of nonsensitive data in clear
 * and, given an encryption key, an encrypted object under a name of its own. They meet in
 * postRequest(), which adds the access token, URL and headers. No result comes back to the caller:
 * without an access token nothing is posted, and failed requests only show up in the poster's log.
 */
#include "ApnsClient.h"

#include "CurrentPushToken.h"
#include "JsonEncryptor.h"
#include "PushDeliveryContext.h"
#include "PushPresentation.h"
#include "PushRequestPoster.h"

#include <QUuid>

using namespace Qt::StringLiterals;

namespace push_notification_sender_impl {

void ApnsClient::send(const VisiblePushPayload& payload, const PushDeliveryContext& context) const {
    if (context.clientDeviceToken.isEmpty()) {
        m_poster->failureLog().critical(u"Empty clientDeviceToken"_s);
        return;
    }
    const PushPresentation presentation = PushPresentation::of(payload);
    QJsonObject body = payload.nonsensitiveDataToJson();
    // The fixed text is what the phone shows by itself; mutable-content 1 lets an extension of the
    // app change the alert first, as decrypting halcor.message requires.
    body["aps"_L1] = QJsonObject{
        {u"alert"_s, QJsonObject{{u"title"_s, u"Halcor"_s}, {u"body"_s, presentation.defaultBody}}},
        {u"sound"_s, presentation.sound},
        {u"mutable-content"_s, 1}};
    if (!context.pushNotificationEncryptionKey.isEmpty())
        body["halcor.message"_L1] = JsonEncryptor::encryptPayload(
            payload.toJson(), context.pushNotificationEncryptionKey, &m_poster->failureLog());
    postRequest(QNetworkRequest::NormalPriority, "alert", m_services.iosApplicationId,
                context.clientDeviceToken, body, context.isClientSignedByProductionCertificate);
}

void ApnsClient::send(const VoIpPushPayload& payload, const PushDeliveryContext& context) const {
    if (context.voIpDeviceToken.isEmpty()) {
        m_poster->failureLog().critical(u"Empty voIpDeviceToken"_s);
        return;
    }
    QJsonObject body = payload.nonsensitiveDataToJson();
    if (!context.pushNotificationEncryptionKey.isEmpty()) {
        // A second object, so that taking the type out of the encrypted part does not touch the
        // clear one.
        QJsonObject call = payload.nonsensitiveDataToJson();
        call.remove("type"_L1);
        body["halcor.call"_L1] = JsonEncryptor::encryptPayload(call, context.pushNotificationEncryptionKey,
                                                               &m_poster->failureLog());
    }
    // APNs expects VoIP pushes under the app's id with .voip added, by default
    // com.halcor.messenger.voip.
    postRequest(QNetworkRequest::HighPriority, "voip", m_services.iosApplicationId + ".voip"_L1,
                context.voIpDeviceToken, body, context.isClientSignedByProductionCertificate);
}

void ApnsClient::postRequest(QNetworkRequest::Priority priority, const QByteArray& pushType,
                             const QString& topic, const QString& deviceToken, const QJsonObject& body,
                             bool isProduction) const {
    const QByteArray accessToken = m_pushToken->accessToken();
    if (accessToken.isEmpty())
        return;
    // Clients name their tokens themselves: none may lead to another path.
    QUrl url = isProduction ? m_services.productionApnsUrl : m_services.developmentApnsUrl;
    url.setPath("/3/device/"_L1 + QString::fromLatin1(QUrl::toPercentEncoding(deviceToken)),
                QUrl::StrictMode);

    QNetworkRequest request(url);
    request.setPriority(priority);
    request.setAttribute(QNetworkRequest::Http2AllowedAttribute, true);
    request.setHeader(QNetworkRequest::ContentTypeHeader, u"application/json"_s);
    request.setRawHeader("authorization", "bearer " + accessToken);
    // Made once per notification: when the poster sends a returned request again, the id stays the
    // same.
    request.setRawHeader("apns-id", QUuid::createUuid().toByteArray(QUuid::WithoutBraces));
    request.setRawHeader("apns-push-type", pushType);
    // Zero tells APNs to try once and store nothing for a phone out of reach.
    request.setRawHeader("apns-expiration", "0");
    request.setRawHeader("apns-priority", "10");
    request.setRawHeader("apns-topic", topic.toUtf8());
    m_poster->post(request, body);
}

} // namespace push_notification_sender_impl
