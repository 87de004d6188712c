/*
 * Maps the type of a visible payload to its default body, channel and sound; only nudges have a
 * channel and a sound of their own.
 */
#include "PushPresentation.h"

using namespace Qt::StringLiterals;

namespace push_notification_sender_impl {

PushPresentation PushPresentation::of(const VisiblePushPayload& payload) {
    switch (payload.type().value()) {
    case PushPayloadType::Nudge:
        return {NudgePushPayload::defaultBody(), u"nudge"_s, u"nudge.wav"_s};
    case PushPayloadType::TextMessage:
        return {TextMessagePushPayload::defaultBody(), u"default"_s, u"default"_s};
    default:
        return {TestPushPayload::defaultBody(), u"default"_s, u"default"_s};
    }
}

} // namespace push_notification_sender_impl
