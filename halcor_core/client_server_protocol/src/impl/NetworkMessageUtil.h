/*
 * Declares overloaded conversions between protocol values and bytes, picked by the type of the
 * argument. Writers return a new byte array; readers take the bytes and a pointer to the output,
 * which must not be null, and return whether they could read. Larger forms build on smaller ones:
 * a set goes through its list, a list through its elements, a chart through its maps and
 * relations.
 */
#pragma once

#include "ArgList.h"
#include "EntityPageList.h"
#include "PresenceStatus.h"
#include "UsersToRoomsChart.h"

#include <QMap>

namespace client_server_protocol {

// The byte forms of memberships, pages, charts and maps inside messages. Every reader gives
// false, and no change of its output, for bytes that it refuses; it has then logged why.
class NetworkMessageUtil {
public:
    static QByteArray toByteArray(const UserToRoomRelation& relation);
    static QByteArray toByteArray(const QList<UserToRoomRelation>& relations);
    static QByteArray toByteArray(const UserToRoomRelationSet& relations);
    static QByteArray toByteArray(const EntityPage& page);
    static QByteArray toByteArray(const EntityPageList& pages);
    static QByteArray toByteArray(const UsersToRoomsChart& chart);
    static QByteArray toByteArray(const QMap<qint64, PresenceStatus>& statuses);
    static QByteArray toByteArray(const QMap<qint64, qint64>& map);
    static QByteArray toByteArray(const QMap<qint64, QByteArray>& map);
    // The arguments behind the byte form of the same map, for use without the last step to bytes;
    // fromArgs reads them.
    static ArgList toArgs(const QMap<qint64, QByteArray>& map);

    static bool fromByteArray(const QByteArray& bytes, UserToRoomRelation* relation);
    static bool fromByteArray(const QByteArray& bytes, QList<UserToRoomRelation>* relations);
    static bool fromByteArray(const QByteArray& bytes, UserToRoomRelationSet* relations);
    static bool fromByteArray(const QByteArray& bytes, EntityPage* page);
    static bool fromByteArray(const QByteArray& bytes, EntityPageList* pages);
    static bool fromByteArray(const QByteArray& bytes, UsersToRoomsChart* chart);
    // Accepts any length, as bytes after the last full entry are skipped.
    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, PresenceStatus>* statuses);
    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, qint64>* map);
    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, QByteArray>* map);
    static bool fromArgs(const ArgList& args, QMap<qint64, QByteArray>* map);
};

} // namespace client_server_protocol
