#include "TextMessageCollector.h"

#include "AttachmentEngine.h"
#include "Engine.h"
#include "core/MessageLimits.h"
#include "core/RecordSize.h"

using client_server_protocol::MessageLimits;
using client_server_protocol::RecordSize;

namespace network_message_processor_impl {

namespace {

constexpr int MaxCount = 10'000; // hold the main thread for a quarter of a second

} // namespace

TextMessageCollector::TextMessageCollector(const Engine* engine, int maxCount)
    : m_engine(engine),
      m_remainingCount(maxCount < 0 ? MaxCount : qMin(maxCount, MaxCount)),
      m_remainingSize(MessageLimits::MaxAnswerSize) {}

void TextMessageCollector::add(const TextMessage& textMessage) {
    if (isFull() || textMessage.isNull())
        return;
    const AttachmentSet attachments =
        m_engine->attachmentEngine()->attachmentsByTextMessageId(textMessage.textMessageId());
    qsizetype size = RecordSize::of(textMessage);
    for (const Attachment& attachment : attachments)
        size += RecordSize::of(attachment);
    // No answer could carry it, and no client would get past it.
    if (size > MessageLimits::MaxAnswerSize)
        return;
    if (size > m_remainingSize) {
        m_remainingCount = 0;
        return;
    }
    m_remainingSize -= size;
    --m_remainingCount;
    m_textMessages.append(textMessage);
    m_attachments.append(attachments.list());
}

} // namespace network_message_processor_impl
