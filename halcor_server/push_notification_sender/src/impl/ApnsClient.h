/*
 * Offers one send() for each kind of payload and keeps what both need: a copy of the service
 * addresses, and pointers to a token and a poster that it does not own.
 */
#pragma once

#include "PushPayload.h"
#include "PushServices.h"

#include <QNetworkRequest>

struct PushDeliveryContext;

namespace push_notification_sender_impl {

class CurrentPushToken;
class PushRequestPoster;

// Reaches iPhones.
class ApnsClient {
public:
    ApnsClient(const PushServices& services, CurrentPushToken* pushToken, PushRequestPoster* poster)
        : m_services(services), m_pushToken(pushToken), m_poster(poster) {}

    void send(const VisiblePushPayload& payload, const PushDeliveryContext& context) const;
    void send(const VoIpPushPayload& payload, const PushDeliveryContext& context) const;

private:
    void postRequest(QNetworkRequest::Priority priority, const QByteArray& pushType, const QString& topic,
                     const QString& deviceToken, const QJsonObject& body, bool isProduction) const;

    const PushServices m_services;
    // Asked anew for each request, so a renewed token counts from the next one on.
    CurrentPushToken* const m_pushToken;
    PushRequestPoster* const m_poster;
};

} // namespace push_notification_sender_impl
