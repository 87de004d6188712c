#include "TextMessageChangedEventSender.h"

#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "text_message/update/TextMessageChangedEvent.h"

#include <QDateTime>

using client_server_protocol::TextMessageChangedEvent;

namespace halcor_server_core_impl {

namespace {

constexpr int ServiceMillis = 100;
constexpr qint64 SizeInOneService = 800'000;
constexpr qint64 SizeOfLookUp = 8'000; // takes time, also when nobody is left to hear of the message
constexpr qint64 RecentMillis = 10 * 60 * 1000;

const QList<TextMessageReadTimestamps::Entry>& readersOf(const TextMessage& textMessage) {
    return textMessage.properties().textMessageReadTimestamps().entries();
}

// Each reader is news for all others, and the whole message goes along: also when it is a long log file.
qint64 sizeOf(const TextMessage& textMessage) {
    return textMessage.text().size() +
           readersOf(textMessage).size() * qsizetype(sizeof(TextMessageReadTimestamps::Entry));
}

QMap<qint64, qint64> reactionTimesByUserId(const TextMessage& textMessage) {
    QMap<qint64, qint64> times;
    for (const auto& group : textMessage.properties().textMessageUserReactions().groups()) {
        for (const TextMessageUserReaction& reaction : group.reactions())
            times.insert(reaction.userId, reaction.createdUtcMillis);
    }
    return times;
}

// Nothing else has changed than who has read it, and the reactions. An edit makes it unread.
bool isOnlyObserved(const TextMessage& textMessage, const TextMessage& oldTextMessage) {
    const TextMessageProperties& properties = textMessage.properties();
    TextMessage observed = oldTextMessage;
    observed.setLastModifiedUtcMillis(textMessage.lastModifiedUtcMillis());
    observed.mutableProperties().setTextMessageReadTimestamps(properties.textMessageReadTimestamps());
    observed.mutableProperties().setTextMessageUserReactions(properties.textMessageUserReactions());
    return observed == textMessage && readersOf(textMessage).size() >= readersOf(oldTextMessage).size();
}

// -1 when the message is the same.
qint64 findObserver(const TextMessage& textMessage, const TextMessage& oldTextMessage) {
    const auto& readers = readersOf(textMessage);
    const auto& oldReaders = readersOf(oldTextMessage);
    if (readers != oldReaders)
        return std::ranges::mismatch(readers, oldReaders).in1->userId;
    const QMap<qint64, qint64> times = reactionTimesByUserId(textMessage);
    const QMap<qint64, qint64> oldTimes = reactionTimesByUserId(oldTextMessage);
    for (const qint64 userId : times.keys() + oldTimes.keys()) {
        if (times.value(userId) != oldTimes.value(userId))
            return userId;
    }
    return -1;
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
    const bool isReaction = textMessage.properties().textMessageUserReactions() !=
                            oldTextMessage.properties().textMessageUserReactions();
    const bool isRecent = textMessage.createdUtcMillis() > QDateTime::currentMSecsSinceEpoch() - RecentMillis;
    Pause& pause = m_pauses[{textMessage.roomId(), isReaction, isRecent}];
    if (!m_timer.isActive())
        m_timer.start(ServiceMillis);
    if (isSmall(textMessage) || pause.sentSize <= 0 || !isOnlyObserved(textMessage, oldTextMessage)) {
        pause.observedTextMessageIds.remove(textMessage.textMessageId());
        return sendToRoom(textMessage, &pause);
    }
    pause.observedTextMessageIds.insert(textMessage.textMessageId());
    // The observer's own clients count what is unread, and show the reaction.
    ConnectionSelector(m_server)
        .connectionsByUserId(findObserver(textMessage, oldTextMessage))
        .sendToAll(TextMessageChangedEvent(textMessage));
}

void TextMessageChangedEventSender::sendToRoom(const TextMessage& textMessage, Pause* pause) const {
    const TcpConnectionList connections =
        ConnectionSelector(m_server).connectionsByRoomId(textMessage.roomId());
    pause->sentSize += sizeOf(textMessage) * connections.size();
    connections.sendToAll(TextMessageChangedEvent(textMessage));
}

// What is on most screens comes first, and then the older ones have their turn, whatever is new there.
void TextMessageChangedEventSender::sendNextObserved(Pause* pause) const {
    const QList<qint64>& ids = pause->observedTextMessageIds.list();
    const auto end = std::ranges::lower_bound(ids, pause->lastTextMessageId);
    const qint64 textMessageId = end == ids.cbegin() ? ids.constLast() : *std::prev(end);
    pause->lastTextMessageId = textMessageId;
    pause->observedTextMessageIds.remove(textMessageId);
    pause->sentSize += SizeOfLookUp;
    const TextMessage textMessage =
        m_server->engine()->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
    if (!textMessage.isNull())
        sendToRoom(textMessage, pause);
}

void TextMessageChangedEventSender::onService() {
    m_pauses.removeIf([this](const auto& entry) {
        Pause& pause = entry.value();
        pause.sentSize -= SizeInOneService;
        while (pause.sentSize <= 0 && !pause.observedTextMessageIds.isEmpty())
            sendNextObserved(&pause);
        return pause.sentSize <= 0;
    });
    if (m_pauses.isEmpty())
        m_timer.stop();
}

} // namespace halcor_server_core_impl
