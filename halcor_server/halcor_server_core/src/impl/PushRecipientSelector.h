#pragma once

#include "PushDeliveryContext.h"

class HalcorServer;
class TextMessage;
class UserSession;

namespace halcor_server_core_impl {

// Decides who gets a push notification for a text message.
class PushRecipientSelector {
public:
    explicit PushRecipientSelector(const HalcorServer* server) : m_server(server) {}

    QList<PushRecipient> recipients(const TextMessage& textMessage) const;

private:
    bool isEligible(const UserSession* userSession, const TextMessage& textMessage) const;
    bool isRoomAudible(qint64 userId, qint64 roomId) const;

    const HalcorServer* const m_server;
};

} // namespace halcor_server_core_impl
