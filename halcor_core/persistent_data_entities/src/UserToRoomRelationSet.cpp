#include "UserToRoomRelationSet.h"

using namespace Qt::StringLiterals;

FlatSet<qint64> UserToRoomRelationSet::userIds() const {
    FlatSet<qint64> userIds;
    for (const UserToRoomRelation& relation : *this)
        userIds.insert(relation.userId());
    return userIds;
}

FlatSet<qint64> UserToRoomRelationSet::roomIds() const {
    QList<qint64> roomIds;
    roomIds.reserve(size());
    for (const UserToRoomRelation& relation : *this)
        roomIds.append(relation.roomId());
    return FlatSet<qint64>(roomIds);
}

QMap<qint64, FlatSet<qint64>> UserToRoomRelationSet::roomIdToUserIdsMap() const {
    QMap<qint64, FlatSet<qint64>> map;
    for (const UserToRoomRelation& relation : *this)
        map[relation.roomId()].insert(relation.userId());
    return map;
}

QString UserToRoomRelationSet::toString() const {
    return describe(Q_FUNC_INFO, [](const UserToRoomRelation& relation) {
        return u"%1:%2:%3"_s.arg(QString::number(relation.userId()), QString::number(relation.roomId()),
                                 relation.properties().toString());
    });
}
