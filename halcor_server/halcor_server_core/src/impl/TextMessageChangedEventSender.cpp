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

constexpr int ServiceMillis = 100;
constexpr qint64 SizeInOneService = 800'000;

const QList<TextMessageReadTimestamps::Entry>& readersOf(const TextMessage& textMessage) {
    return textMessage.properties().textMessageReadTimestamps().entries();
}

// Each reader is news for all others, and the whole message goes along: also when it is a long log file.
qint64 sizeOf(const TextMessage& textMessage) {
    return textMessage.text().size() +
           readersOf(textMessage).size() * qsizetype(sizeof(TextMessageReadTimestamps::Entry));
}

bool isSmall(const TextMessage& textMessage) {
    return readersOf(textMessage).size() <= 10 && textMessage.text().size() <= 10'000;
}

} // namespace

TextMessageChangedEventSender::TextMessageChangedEventSender(HalcorServer* server, QObject* parent)
    : QObject(parent), m_server(server) {
    connect(&m_timer, &GreenTimer::timeout, this, &TextMessageChangedEventSender::onService);
}

void TextMessageChangedEventSender::send(const TextMessage& textMessage, const TextMessage& oldTextMessage) {
    const auto& readers = readersOf(textMessage);
    const auto& oldReaders = readersOf(oldTextMessage);
    const bool isRead = readers.size() >= oldReaders.size() && readers != oldReaders;
    Pause& pause = m_pauses[textMessage.roomId()];
    if (!m_timer.isActive())
        m_timer.start(ServiceMillis);
    if (!isRead || isSmall(textMessage) || pause.sentSize <= 0) {
        pause.readTextMessageIds.remove(textMessage.textMessageId());
        return sendToRoom(textMessage, &pause);
    }
    pause.readTextMessageIds.insert(textMessage.textMessageId());
    // The reader's own clients count what is unread.
    const qint64 readerId = std::ranges::mismatch(readers, oldReaders).in1->userId;
    ConnectionSelector(m_server).connectionsByUserId(readerId).sendToAll(
        TextMessageChangedEvent(textMessage));
}

void TextMessageChangedEventSender::sendToRoom(const TextMessage& textMessage, Pause* pause) const {
    const TcpConnectionList connections =
        ConnectionSelector(m_server).connectionsByRoomId(textMessage.roomId());
    pause->sentSize += sizeOf(textMessage) * connections.size();
    connections.sendToAll(TextMessageChangedEvent(textMessage));
}

// What is on most screens comes first.
void TextMessageChangedEventSender::sendLatestRead(Pause* pause) const {
    const qint64 textMessageId = pause->readTextMessageIds.last();
    pause->readTextMessageIds.remove(textMessageId);
    const TextMessage textMessage =
        m_server->engine()->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
    if (!textMessage.isNull())
        sendToRoom(textMessage, pause);
}

void TextMessageChangedEventSender::onService() {
    m_pauses.removeIf([this](const auto& entry) {
        Pause& pause = entry.value();
        pause.sentSize -= SizeInOneService;
        while (pause.sentSize <= 0 && !pause.readTextMessageIds.isEmpty())
            sendLatestRead(&pause);
        return pause.sentSize <= 0;
    });
    if (m_pauses.isEmpty())
        m_timer.stop();
}

} // namespace halcor_server_core_impl
