#pragma once

#include "EntitySet.h"
#include "TextMessage.h"

class TextMessageSet : public EntitySet<TextMessage, &TextMessage::textMessageId> {
public:
    using EntitySet::EntitySet;
    explicit TextMessageSet(const TextMessage& textMessage) { insert(textMessage); }

    QString toString() const;
};
