#include "UsersToRoomsChart.h"

#include "ByteArrayWriter.h"
#include "PairHash.h"
#include "ToStringHelper.h"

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
    ByteArrayWriter head;
    head.writeInt8(m_isNull);
    head.writeInt64(m_targetUserId);
    // Piece by piece: everything together can have many megabytes.
    QCryptographicHash hash(QCryptographicHash::Sha1);
    hash.addData(head.data());
    for (const auto* pairs : {&m_userIdToLastModifiedPairs, &m_roomIdToLastModifiedPairs}) {
        for (auto it = pairs->cbegin(); it != pairs->cend(); ++it)
            addPair(&hash, it.key(), it.value());
    }
    for (const UserToRoomRelation& relation : m_userToRoomRelations) {
        addPair(&hash, relation.userId(), relation.roomId());
        hash.addData(relation.properties().toByteArray());
    }
    return hash.result();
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
