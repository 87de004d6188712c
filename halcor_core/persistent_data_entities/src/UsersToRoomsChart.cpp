#include "UsersToRoomsChart.h"

#include "ByteArrayWriter.h"
#include "ToStringHelper.h"

#include <QCryptographicHash>

UsersToRoomsChart::UsersToRoomsChart(qint64 targetUserId,
                                     const EntityIdToLastModifiedMap& userIdToLastModifiedPairs,
                                     const EntityIdToLastModifiedMap& roomIdToLastModifiedPairs,
                                     const UserToRoomRelationSet& userToRoomRelations)
    : m_isNull(false),
      m_targetUserId(targetUserId),
      m_userIdToLastModifiedPairs(userIdToLastModifiedPairs),
      m_roomIdToLastModifiedPairs(roomIdToLastModifiedPairs),
      m_userToRoomRelations(userToRoomRelations) {}

QByteArray UsersToRoomsChart::checksum() const {
    ByteArrayWriter writer;
    writer.writeInt8(m_isNull);
    writer.writeInt64(m_targetUserId);
    for (const auto* pairs : {&m_userIdToLastModifiedPairs, &m_roomIdToLastModifiedPairs}) {
        for (auto it = pairs->cbegin(); it != pairs->cend(); ++it) {
            writer.writeInt64(it.key());
            writer.writeInt64(it.value());
        }
    }
    for (const UserToRoomRelation& relation : m_userToRoomRelations) {
        writer.writeInt64(relation.userId());
        writer.writeInt64(relation.roomId());
        writer.writeByteArray(relation.properties().toByteArray());
    }
    return QCryptographicHash::hash(writer.data(), QCryptographicHash::Sha1);
}

QString UsersToRoomsChart::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_targetUserId", m_targetUserId)
        .append("m_userIdToLastModifiedPairs.size()", m_userIdToLastModifiedPairs.size())
        .append("m_roomIdToLastModifiedPairs.size()", m_roomIdToLastModifiedPairs.size())
        .append("m_userToRoomRelations.size()", m_userToRoomRelations.size())
        .toString();
}
