#pragma once

#include "PushPayload.h"

namespace push_notification_sender_impl {

// What the device does with a notification that it cannot decrypt, and how it sounds.
struct PushPresentation {
    QString defaultBody;
    QString channelId;
    QString sound;

    static PushPresentation of(const VisiblePushPayload& payload);
};

} // namespace push_notification_sender_impl
