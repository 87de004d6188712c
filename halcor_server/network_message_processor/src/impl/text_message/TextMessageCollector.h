#pragma once

#include "AttachmentSet.h"
#include "TextMessageSet.h"

class Engine;

namespace network_message_processor_impl {

// Text messages and their attachments, as many as an answer may have and clients can read.
class TextMessageCollector {
public:
    // A negative count means as many as possible.
    TextMessageCollector(const Engine* engine, int maxCount);

    // How many more it takes. It takes none behind the first that has no room: the client goes on from there.
    int remainingCount() const { return m_remainingCount; }
    bool isFull() const { return m_remainingCount == 0; }
    void add(const TextMessage& textMessage);

    TextMessageSet textMessages() const { return TextMessageSet(m_textMessages); }
    AttachmentSet attachments() const { return AttachmentSet(m_attachments); }

private:
    const Engine* m_engine;
    int m_remainingCount;
    qsizetype m_remainingSize;
    QList<TextMessage> m_textMessages;
    QList<Attachment> m_attachments;
};

} // namespace network_message_processor_impl
