#pragma once

#include <QString>

class Engine;
class TextMessage;

namespace push_notification_sender_impl {

// The beginning of a text message as a phone shows it: without markup, and with names for
// mentioned users.
class TextMessagePreview {
public:
    static QString of(const TextMessage& textMessage, Engine* engine);
};

} // namespace push_notification_sender_impl
