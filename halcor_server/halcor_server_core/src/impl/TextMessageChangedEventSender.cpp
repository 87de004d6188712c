#include "TextMessageChangedEventSender.h"

#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "text_message/update/TextMessageChangedEvent.h"

using client_server_protocol::TextMessageChangedEvent;

namespace halcor_server_core_impl {

namespace {

constexpr qint64 MinPauseMillis = 100;
constexpr int ServiceMillis = 100;

const QList<TextMessageReadTimestamps::Entry>& readersOf(const TextMessage& textMessage) {
    return textMessage.properties().textMessageReadTimestamps().entries();
}

// Each reader is news for all others, and the whole message goes along: also when it is a long log file.
qint64 pauseMillisAfter(const TextMessage& textMessage) {
    constexpr int MillisForEachReader = 10;
    constexpr int CharactersInAMillisecond = 100;
    return std::max(readersOf(textMessage).size() * MillisForEachReader,
                    textMessage.text().size() / CharactersInAMillisecond);
}

} // namespace

TextMessageChangedEventSender::TextMessageChangedEventSender(HalcorServer* server, QObject* parent)
    : QObject(parent), m_server(server) {
    connect(&m_timer, &GreenTimer::timeout, this, &TextMessageChangedEventSender::onService);
}

void TextMessageChangedEventSender::send(const TextMessage& textMessage, const TextMessage& oldTextMessage) {
    const auto& readers = readersOf(textMessage);
    const auto& oldReaders = readersOf(oldTextMessage);
    const auto pause = m_pauses.find(textMessage.textMessageId());
    const bool isRead = readers.size() >= oldReaders.size() && readers != oldReaders;
    if (pause == m_pauses.end() || !isRead) {
        sendToRoom(textMessage);
        return;
    }
    pause->hasNewReadTimes = true;
    // The reader's own clients count what is unread.
    const qint64 readerId = std::ranges::mismatch(readers, oldReaders).in1->userId;
    ConnectionSelector(m_server).connectionsByUserId(readerId).sendToAll(
        TextMessageChangedEvent(textMessage));
}

void TextMessageChangedEventSender::sendToRoom(const TextMessage& textMessage) {
    const qint64 pauseMillis = pauseMillisAfter(textMessage);
    if (pauseMillis <= MinPauseMillis) {
        m_pauses.remove(textMessage.textMessageId());
    } else {
        m_pauses.insert(textMessage.textMessageId(), {QDeadlineTimer(pauseMillis)});
        if (!m_timer.isActive())
            m_timer.start(ServiceMillis);
    }
    ConnectionSelector(m_server)
        .connectionsByRoomId(textMessage.roomId())
        .sendToAll(TextMessageChangedEvent(textMessage));
}

void TextMessageChangedEventSender::onService() {
    QList<qint64> changedIds;
    m_pauses.removeIf([&changedIds](const auto& entry) {
        const Pause& pause = entry.value();
        if (!pause.end.hasExpired())
            return false;
        if (pause.hasNewReadTimes)
            changedIds.append(entry.key());
        return !pause.hasNewReadTimes;
    });
    for (const qint64 textMessageId : changedIds) {
        const TextMessage textMessage =
            m_server->engine()->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
        if (textMessage.isNull())
            m_pauses.remove(textMessageId);
        else
            sendToRoom(textMessage);
    }
    if (m_pauses.isEmpty())
        m_timer.stop();
}

} // namespace halcor_server_core_impl
