/*
 * Serves text messages and what is derived from them: last modified times, checksums, unread ids,
 * authors and charts. A change to one message goes to the database, is read back, and then passes
 * through onTextMessageChanged(), which takes the old state out of the caches and puts the new one
 * in. Deleting by user or room uses forgetRoom() instead, and deleting by range clears everything.
 * Questions that no cache covers go straight to m_dao. Some caches can be saved as bytes and
 * restored.
 */
#include "TextMessageCache.h"

#include "ArgReader.h"
#include "TextMessageSet.h"
#include "ToStringHelper.h"
#include "UnreadTextMessagesSummary.h"

#include <QDebug>
#include <QScopeGuard>

namespace storage_cache_impl {

namespace {

// How many messages m_textMessageHash is set up to keep.
constexpr qsizetype keptMessages = 10240;

} // namespace

// Each cache gets a function that reads from dao what is missing. The checksum cache has none: it
// points to the cache of last modified times, which must be declared before it.
TextMessageCache::TextMessageCache(TextMessageDao* dao, UserToRoomRelationDao* relations, RoomDao* rooms)
    : m_dao(dao),
      m_textMessageHash(keptMessages, [dao](qint64 id) { return dao->findTextMessageByTextMessageId(id); }),
      m_textMessageIdToLastModifiedCache(
          [dao](qint64 roomId) { return dao->textMessageIdToLastModifiedMap(roomId); }),
      m_unreadTextMessagesSummaryCache(
          [dao](qint64 userId) {
              // Only the map is kept; unreadTextMessagesSummaryByUserId() puts the user id back.
              return dao->unreadTextMessagesSummaryByUserId(userId).roomIdToUnreadTextMessageIdsMap();
          },
          relations),
      m_textMessageSummaryChecksumCache(&m_textMessageIdToLastModifiedCache),
      m_userIdsByRoomIdCache(
          [dao](qint64 roomId) { return dao->selectUserIdsWhoCreatedTextMessagesInRoom(roomId); }),
      m_discussionChartCache([dao](qint64 roomId) { return dao->discussionChartByRoomId(roomId); }),
      m_issueChartCache([dao](const IssueFilter& filter) { return dao->issueChart(filter); }, rooms) {}

qint64 TextMessageCache::nextTextMessageId() {
    return m_dao->nextTextMessageId();
}

void TextMessageCache::insertTextMessage(const TextMessage& message) {
    // Asks the database itself. If the id is taken, neither it nor the caches are changed.
    if (!m_dao->findTextMessageByTextMessageId(message.textMessageId()).isNull()) {
        qCritical() << "TextMessage already exists in database.";
        return;
    }
    m_dao->insertTextMessage(message);
    // The caches take what the database holds now, not what the caller passed in.
    const TextMessage stored = m_dao->findTextMessageByTextMessageId(message.textMessageId());
    if (stored.isNull()) {
        qCritical() << "Could not insert TextMessage into database";
        return;
    }
    onTextMessageChanged(TextMessage(), stored);
}

void TextMessageCache::updateTextMessage(const TextMessage& message) {
    // The caches need the old state to find the message where it was, for instance in another room
    // or below another parent.
    const TextMessage oldMessage = m_dao->findTextMessageByTextMessageId(message.textMessageId());
    if (oldMessage.isNull()) {
        qCritical() << "TextMessage not found in database.";
        return;
    }
    m_dao->updateTextMessage(message);
    const TextMessage stored = m_dao->findTextMessageByTextMessageId(message.textMessageId());
    // A difference is only logged, and the caches follow what is stored. If nothing is stored any
    // more, the null message makes this a deletion for them.
    if (stored != message)
        qCritical() << "Could not update TextMessage in database.";
    onTextMessageChanged(oldMessage, stored);
}

void TextMessageCache::deleteTextMessageByTextMessageId(qint64 textMessageId) {
    // Its room, parent and type must be known to take it out of the caches, so it is fetched
    // before it is deleted.
    const TextMessage message = findTextMessageByTextMessageId(textMessageId);
    if (message.isNull()) {
        qCritical() << "TextMessage not found in database.";
        return;
    }
    m_dao->deleteTextMessageByTextMessageId(textMessageId);
    onTextMessageChanged(message, TextMessage());
}

void TextMessageCache::deleteTextMessagesByUserId(qint64 userId) {
    // Must be read first: after the deletion, nothing would tell which rooms had messages of this
    // user.
    const QMap<qint64, FlatSet<qint64>> roomIdToTextMessageIds =
        m_dao->roomIdToTextMessageIdsByUserId(userId);
    m_dao->deleteTextMessagesByUserId(userId);
    for (auto room = roomIdToTextMessageIds.cbegin(); room != roomIdToTextMessageIds.cend(); ++room) {
        forgetRoom(room.key());
        // forgetRoom() leaves the unread messages alone, so they are told here which ids are gone.
        m_unreadTextMessagesSummaryCache.onTextMessagesDeleted(room.key(), room.value());
    }
}

void TextMessageCache::deleteTextMessagesByRoomId(qint64 roomId) {
    m_dao->deleteTextMessagesByRoomId(roomId);
    forgetRoom(roomId);
    // No ids are needed here, as the whole room goes.
    m_unreadTextMessagesSummaryCache.removeRoom(roomId);
}

void TextMessageCache::deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId,
                                                                       const EntityIdRange& range) {
    // The ids in the range aren't known here, so the caches can't be told one by one what went.
    clear();
    m_dao->deleteTextMessagesByRoomIdAndTextMessageIdRange(roomId, range);
}

TextMessage TextMessageCache::findTextMessageByTextMessageId(qint64 textMessageId) {
    return m_textMessageHash.get(textMessageId);
}

TextMessage TextMessageCache::lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    // Not cached, like the other questions that are just passed on to m_dao.
    return m_dao->lastTextMessageByUserIdAndRoomId(userId, roomId);
}

TextMessage TextMessageCache::lastTopLevelTextMessageInRoom(qint64 roomId) {
    return m_dao->lastTopLevelTextMessageInRoom(roomId);
}

TextMessageSet TextMessageCache::selectTextMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                               const TextMessageType& type) {
    return m_dao->selectTextMessagesByRoomIdsAndTextMessageType(roomIds, type);
}

IssueChart TextMessageCache::issueChart(const IssueFilter& filter) {
    // Returns a copy, because the cached chart may be dropped with the next change to an issue.
    return m_issueChartCache.issueChart(filter);
}

FlatSet<qint64> TextMessageCache::selectAllTextMessageIds() {
    return m_dao->selectAllTextMessageIds();
}

FlatSet<qint64> TextMessageCache::selectTextMessageIdsByUserId(qint64 userId) {
    return m_dao->selectTextMessageIdsByUserId(userId);
}

FlatSet<qint64> TextMessageCache::selectTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    return m_dao->selectTextMessageIdsByUserIdAndRoomId(userId, roomId);
}

QMap<qint64, FlatSet<qint64>> TextMessageCache::roomIdToTextMessageIdsByUserId(qint64 userId) {
    return m_dao->roomIdToTextMessageIdsByUserId(userId);
}

TextMessageSet TextMessageCache::selectTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds) {
    // The function reads messages in one query for many ids, where the one given to the
    // constructor reads a single message.
    return m_textMessageHash.select<TextMessageSet>(textMessageIds, [this](const FlatSet<qint64>& ids) {
        return m_dao->selectTextMessagesByTextMessageIds(ids);
    });
}

EntityIdToLastModifiedMap TextMessageCache::textMessageIdToLastModifiedMap(qint64 roomId,
                                                                           const EntityIdRange& range) {
    return m_textMessageIdToLastModifiedCache.get(roomId).submap(range);
}

EntityIdToLastModifiedMap TextMessageCache::textMessageIdToLastModifiedMap(qint64 roomId) {
    return m_textMessageIdToLastModifiedCache.get(roomId);
}

QByteArray TextMessageCache::textMessageSummaryChecksum(qint64 roomId, int pageSize) {
    return m_textMessageSummaryChecksumCache.summaryChecksum(roomId, pageSize);
}

TextMessageSet TextMessageCache::selectLatestTextMessagesInRoom(qint64 roomId, qint64 lowerTextMessageId,
                                                                int count) {
    return m_dao->selectLatestTextMessagesInRoom(roomId, lowerTextMessageId, count);
}

// The database would go through the whole room in search of the few comments on one message.
TextMessageSet TextMessageCache::selectPreviousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                                  qint64 upperTextMessageId, int count) {
    // Without a parent, the messages wanted are not comments on one message, so the chart's list
    // of children is no help.
    if (!TextMessage::isParentTextMessageIdDefined(parentTextMessageId))
        return m_dao->selectPreviousTextMessagesInRoom(roomId, parentTextMessageId, upperTextMessageId,
                                                       count);
    const FlatSet<qint64> commentIds =
        m_discussionChartCache.get(roomId).childrenTextMessageIds(parentTextMessageId);
    // The ids are in ascending order, and upperTextMessageId itself is left out. With comments 10,
    // 20, 30 and 40, an upper id of 40 and a count of 2, end is 3 and length 2, so mid(1, 2) gives
    // 20 and 30: the ones closest to the upper id.
    const qsizetype end = std::ranges::lower_bound(commentIds, upperTextMessageId) - commentIds.begin();
    // A negative count means all comments before the upper id. A count larger than their number is
    // cut down, or the start would be negative.
    const qsizetype length = count < 0 ? end : std::min<qsizetype>(count, end);
    return m_dao->selectTextMessagesByTextMessageIds(commentIds.mid(end - length, length));
}

TextMessageSet TextMessageCache::selectNextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                              qint64 lowerTextMessageId, int count) {
    if (!TextMessage::isParentTextMessageIdDefined(parentTextMessageId))
        return m_dao->selectNextTextMessagesInRoom(roomId, parentTextMessageId, lowerTextMessageId, count);
    const FlatSet<qint64> commentIds =
        m_discussionChartCache.get(roomId).childrenTextMessageIds(parentTextMessageId);
    // Skips lowerTextMessageId itself. With comments 10, 20, 30 and 40, a lower id of 20 and a
    // count of 1, begin is 2 and the result is 30.
    const qsizetype begin = std::ranges::upper_bound(commentIds, lowerTextMessageId) - commentIds.begin();
    return m_dao->selectTextMessagesByTextMessageIds(commentIds.mid(begin, count));
}

UnreadTextMessagesSummary TextMessageCache::unreadTextMessagesSummaryByUserId(qint64 userId) {
    return UnreadTextMessagesSummary(userId, m_unreadTextMessagesSummaryCache.get(userId));
}

void TextMessageCache::setTextMessageReadTimestampsByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                                    qint64 userId, qint64 readUtcMillis) {
    m_dao->setTextMessageReadTimestampsByTextMessageIds(textMessageIds, userId, readUtcMillis);
    // Messages read before this call must not be served with their old read timestamps. The other
    // caches of messages and charts are left as they are.
    m_textMessageHash.clear();
    m_unreadTextMessagesSummaryCache.removeAllTextMessageIds(userId, textMessageIds);
}

FlatSet<qint64> TextMessageCache::setReadTimestampsForUnreadTextMessagesInRoom(qint64 roomId, qint64 userId,
                                                                               qint64 readUtcMillis) {
    // The database finds out which messages were unread, and the caller gets their ids.
    const FlatSet<qint64> textMessageIds =
        m_dao->setReadTimestampsForUnreadTextMessagesInRoom(roomId, userId, readUtcMillis);
    m_textMessageHash.clear();
    // The whole room is read now for this user, so the ids aren't needed to update the cache.
    m_unreadTextMessagesSummaryCache.removeTextMessageIdsByUserIdAndRoomId(userId, roomId);
    return textMessageIds;
}

FlatSet<qint64> TextMessageCache::selectUserIdsWhoCreatedTextMessagesInRoom(qint64 roomId) {
    return m_userIdsByRoomIdCache.get(roomId);
}

DiscussionChart TextMessageCache::discussionChartByRoomId(qint64 roomId) {
    // Loads the chart if need be. From then on it is kept up to date with each inserted or deleted
    // message.
    return m_discussionChartCache.get(roomId);
}

qint64 TextMessageCache::textMessageCount() {
    return m_dao->textMessageCount();
}

EntityIdRange
TextMessageCache::topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(qint64 roomId,
                                                                        const TimeRange& range) {
    return m_dao->topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(roomId, range);
}

// A null message stands for none: the message is new, or it is gone.
void TextMessageCache::onTextMessageChanged(const TextMessage& oldMessage, const TextMessage& newMessage) {
    // If reading the members of the room fails, some caches know of the change and others don't.
    QScopeGuard forgetAll([this] { clear(); });
    // Old before new: an update keeps the id, so the other order would take out what was just put
    // in.
    if (!oldMessage.isNull())
        onTextMessageDeleted(oldMessage);
    // The author can't simply be taken off the list, as they may have written other messages in
    // the room. So the list is dropped and read again. This has to happen before the insertion,
    // which adds the author to a list that is still loaded.
    if (!TextMessage::isEqualByDatabaseKeysAndParent(newMessage, oldMessage))
        m_userIdsByRoomIdCache.remove(oldMessage.roomId());
    if (!newMessage.isNull())
        onTextMessageInserted(newMessage);
    // Reached only if nothing threw; otherwise the guard empties all caches, and they are read
    // again.
    forgetAll.dismiss();
}

// In an update, onTextMessageDeleted() has already dropped the old copy from m_textMessageHash.
// The new one is read when it is asked for.
void TextMessageCache::onTextMessageInserted(const TextMessage& message) {
    m_textMessageIdToLastModifiedCache.insertEntity(message.roomId(), message.textMessageId(),
                                                    message.lastModifiedUtcMillis());
    m_unreadTextMessagesSummaryCache.onTextMessageInserted(message);
    m_textMessageSummaryChecksumCache.onEntityChanged(message.roomId(), message.textMessageId());
    // A list that isn't loaded stays so, and will include this author when it is read. An author
    // who is on the list already isn't added twice, as it is a set.
    if (FlatSet<qint64>* userIds = m_userIdsByRoomIdCache.findLoaded(message.roomId()))
        userIds->insert(message.userId());
    m_discussionChartCache.onTextMessageInserted(message);
    m_issueChartCache.onTextMessageChanged(message);
}

void TextMessageCache::onTextMessageDeleted(const TextMessage& message) {
    m_textMessageHash.remove(message.textMessageId());
    m_textMessageIdToLastModifiedCache.removeEntity(message.roomId(), message.textMessageId());
    m_unreadTextMessagesSummaryCache.onTextMessageDeleted(message);
    m_textMessageSummaryChecksumCache.onEntityChanged(message.roomId(), message.textMessageId());
    m_discussionChartCache.onTextMessageDeleted(message);
    // Looks at the type of the old message, while the insertion looks at the new one. So the
    // charts are also dropped when an issue becomes an ordinary message, or the reverse.
    m_issueChartCache.onTextMessageChanged(message);
}

// All but what its members have not read: that is known for all rooms of a user, or for none.
void TextMessageCache::forgetRoom(qint64 roomId) {
    // The messages are kept by id alone, so those of one room can't be picked out.
    m_textMessageHash.clear();
    m_textMessageIdToLastModifiedCache.remove(roomId);
    m_textMessageSummaryChecksumCache.remove(roomId);
    m_userIdsByRoomIdCache.remove(roomId);
    m_discussionChartCache.remove(roomId);
    // Charts without this room stay valid, even when other rooms' messages are unaffected issues.
    m_issueChartCache.removeChartsWithIssuesOf(roomId);
}

// Also the way back to a consistent state when a change was only half passed on: all that is left
// is to read again.
void TextMessageCache::clear() {
    m_textMessageHash.clear();
    m_textMessageIdToLastModifiedCache.clear();
    m_unreadTextMessagesSummaryCache.clear();
    m_textMessageSummaryChecksumCache.clear();
    m_userIdsByRoomIdCache.clear();
    m_discussionChartCache.clear();
    m_issueChartCache.clear();
}

QString TextMessageCache::toString() const {
    // Sizes only, so the text stays short and no message gets into it.
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_textMessageHash.size()", m_textMessageHash.size())
        .append("m_textMessageIdToLastModifiedCache.size()", m_textMessageIdToLastModifiedCache.size())
        .append("m_unreadTextMessagesSummaryCache.size()", m_unreadTextMessagesSummaryCache.size())
        .append("m_textMessageSummaryChecksumCache.size()", m_textMessageSummaryChecksumCache.size())
        .append("m_userIdsByRoomIdCache.size()", m_userIdsByRoomIdCache.size())
        .append("m_discussionChartCache.size()", m_discussionChartCache.size())
        .append("m_issueChartCache.size()", m_issueChartCache.size())
        .toString();
}

// Saves three of the caches; the others are left to be read from the database as needed. The order
// is the format: fromByteArray() must read the parts in the same one.
QByteArray TextMessageCache::toByteArray() const {
    ArgList args;
    args.appendByteArray(m_unreadTextMessagesSummaryCache.toByteArray());
    args.appendByteArray(m_discussionChartCache.toByteArray());
    args.appendByteArray(m_textMessageSummaryChecksumCache.toByteArray());
    return args.data();
}

bool TextMessageCache::fromByteArray(const QByteArray& bytes) {
    ArgReader reader(bytes);
    // The parts are read in the order they were written, and the first that can't be restored ends
    // it.
    if (!m_unreadTextMessagesSummaryCache.fromByteArray(reader.nextByteArray()) ||
        !m_discussionChartCache.fromByteArray(reader.nextByteArray()) ||
        !m_textMessageSummaryChecksumCache.fromByteArray(reader.nextByteArray()))
        return false;
    // Running out of data shows in the reader, not necessarily in the caches, so it is asked at
    // the end as well.
    if (reader.hasError())
        qCritical() << reader.errorText();
    return !reader.hasError();
}

} // namespace storage_cache_impl
