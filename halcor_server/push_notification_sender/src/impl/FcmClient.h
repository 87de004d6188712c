/*
 * Offers one send() for each kind of payload, both ending in postRequest(), over a token and a
 * poster that belong to others and must outlive this object.
 */
#pragma once

#include "PushPayload.h"

#include <QNetworkRequest>
#include <QUrl>

struct PushDeliveryContext;

namespace push_notification_sender_impl {

class CurrentPushToken;
class PushRequestPoster;

// Reaches Android phones. What the phone shows is up to the client program there.
class FcmClient {
public:
    FcmClient(const QUrl& serviceUrl, CurrentPushToken* pushToken, PushRequestPoster* poster)
        : m_serviceUrl(serviceUrl), m_pushToken(pushToken), m_poster(poster) {}

    // The project is passed each time because a server can switch to one of its own while this
    // object lives on.
    void send(const VisiblePushPayload& payload, const PushDeliveryContext& context,
              const QString& projectId) const;
    void send(const VoIpPushPayload& payload, const PushDeliveryContext& context,
              const QString& projectId) const;

private:
    void postRequest(QNetworkRequest::Priority priority, const QString& deviceToken, const QJsonObject& data,
                     const QString& projectId) const;

    const QUrl m_serviceUrl;
    CurrentPushToken* const m_pushToken;
    PushRequestPoster* const m_poster;
};

} // namespace push_notification_sender_impl
