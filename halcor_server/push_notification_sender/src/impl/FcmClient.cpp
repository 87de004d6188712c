/*
 * Turns a notification or a call into an FCM data message and hands it to the poster. Both send()
 * overloads check the device token, gather the nonsensitive data in clear and, given an encryption
 * key, add an encrypted object as one string. postRequest() then wraps this with the device token
 * and addresses it to the Firebase project. Nothing is posted when the device token, the access
 * token or the project is missing.
 */
#include "FcmClient.h"

#include "CurrentPushToken.h"
#include "JsonEncryptor.h"
#include "PushDeliveryContext.h"
#include "PushPresentation.h"
#include "PushRequestPoster.h"

using namespace Qt::StringLiterals;

namespace push_notification_sender_impl {

void FcmClient::send(const VisiblePushPayload& payload, const PushDeliveryContext& context,
                     const QString& projectId) const {
    if (context.clientDeviceToken.isEmpty()) {
        m_poster->failureLog().critical(u"Empty clientDeviceToken"_s);
        return;
    }
    const PushPresentation presentation = PushPresentation::of(payload);
    QJsonObject data = payload.nonsensitiveDataToJson();
    data["channel_id"_L1] = presentation.channelId;
    data["sound"_L1] = presentation.sound;
    if (!context.pushNotificationEncryptionKey.isEmpty()) {
        QJsonObject message = payload.toJson();
        // Repeated inside, so that the client finds the channel in the decrypted message too.
        message["channel_id"_L1] = presentation.channelId;
        data["halcor.message"_L1] = JsonEncryptor::encryptPayload(
            message, context.pushNotificationEncryptionKey, &m_poster->failureLog());
    }
    postRequest(QNetworkRequest::NormalPriority, context.clientDeviceToken, data, projectId);
}

void FcmClient::send(const VoIpPushPayload& payload, const PushDeliveryContext& context,
                     const QString& projectId) const {
    if (context.voIpDeviceToken.isEmpty()) {
        m_poster->failureLog().critical(u"Empty voIpDeviceToken"_s);
        return;
    }
    QJsonObject data = payload.nonsensitiveDataToJson();
    if (!context.pushNotificationEncryptionKey.isEmpty()) {
        QJsonObject call = payload.nonsensitiveDataToJson();
        call.remove("type"_L1);
        // The name is added to the encrypted part only, and an empty one is left out altogether.
        if (!payload.callerUserName().isEmpty())
            call["callerUserName"_L1] = payload.callerUserName();
        data["halcor.call"_L1] = JsonEncryptor::encryptPayload(call, context.pushNotificationEncryptionKey,
                                                               &m_poster->failureLog());
    }
    postRequest(QNetworkRequest::HighPriority, context.voIpDeviceToken, data, projectId);
}

void FcmClient::postRequest(QNetworkRequest::Priority priority, const QString& deviceToken,
                            const QJsonObject& data, const QString& projectId) const {
    const QByteArray accessToken = m_pushToken->accessToken();
    if (accessToken.isEmpty())
        return;
    if (projectId.isEmpty()) {
        m_poster->failureLog().critical(u"Empty projectId in CustomPushOptionsForAndroid"_s);
        return;
    }
    QUrl url = m_serviceUrl;
    // The id is already percent-encoded, a/b as a%2Fb, and strict mode leaves it so; decoded mode
    // would encode the percent signs again. For halcor-messenger the path becomes
    // /v1/projects/halcor-messenger/messages:send.
    url.setPath("/v1/projects/"_L1 + QString::fromLatin1(QUrl::toPercentEncoding(projectId)) +
                    "/messages:send"_L1,
                QUrl::StrictMode);

    QNetworkRequest request(url);
    request.setPriority(priority);
    request.setHeader(QNetworkRequest::ContentTypeHeader, u"application/json; UTF-8"_s);
    request.setRawHeader("Authorization", "Bearer " + accessToken);
    // Without a notification part, FCM leaves the display to the app. High priority asks FCM to
    // deliver at once even to a sleeping phone; it holds for both kinds of payload, while the
    // request's own priority matters only on this side.
    m_poster->post(request,
                   {{u"message"_s, QJsonObject{{u"token"_s, deviceToken},
                                               {u"data"_s, data},
                                               {u"android"_s, QJsonObject{{u"priority"_s, u"high"_s}}}}}});
}

} // namespace push_notification_sender_impl
