#include "UnreadTextMessagesSummary.h"

#include "IdMapCodec.h"
#include "ReadErrorLog.h"

UnreadTextMessagesSummary UnreadTextMessagesSummary::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    const qint64 userId = reader.nextInt64();
    const auto roomIdToUnreadTextMessageIdsMap = IdMapCodec::readRemaining<FlatSet<qint64>>(&reader);
    if (reader.hasError()) {
        ReadErrorLog::critical<UnreadTextMessagesSummary>("Cannot read unread summary:", reader.errorText());
        return {};
    }
    return UnreadTextMessagesSummary(userId, roomIdToUnreadTextMessageIdsMap);
}

QByteArray UnreadTextMessagesSummary::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendInt64(m_userId);
    IdMapCodec::append(m_roomIdToUnreadTextMessageIdsMap, &args);
    return args.data();
}

qint32 UnreadTextMessagesSummary::unreadTextMessagesByRoomCount(qint64 roomId) const {
    return static_cast<qint32>(m_roomIdToUnreadTextMessageIdsMap.value(roomId).size());
}
