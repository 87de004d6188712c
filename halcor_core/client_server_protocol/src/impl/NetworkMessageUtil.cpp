/*
 * Writes and reads the byte forms of memberships, entity pages, charts and maps. Single records go
 * through a RecordLayout, lists become an ArgList with one byte array per element, and a chart
 * nests such forms as arguments of its own. Maps to a status or to an integer skip ArgList and use
 * binary entries of fixed size. The readers of lists, sets, charts and maps fill a local value
 * first and assign the output last, so a failure halfway leaves it alone.
 */
#include "NetworkMessageUtil.h"

#include "ByteArrayReader.h"
#include "ByteArrayWriter.h"
#include "RecordSerializer.h"

#include <QtEndian>

namespace client_server_protocol {

namespace {

// Key and value, 8 bytes each.
constexpr qsizetype IdMapEntrySize = 16;

using RelationLayout =
    RecordLayout<UserToRoomRelation, Field<Int64, &UserToRoomRelation::userId>,
                 Field<Int64, &UserToRoomRelation::roomId>,
                 Field<SelfEncoded<UserToRoomRelationProperties>, &UserToRoomRelation::properties>>;
using PageLayout =
    RecordLayout<EntityPage, Field<Int64, &EntityPage::firstEntityId>,
                 Field<Int64, &EntityPage::lastEntityId>, Field<ByteArray, &EntityPage::checksum>>;

// Record only picks the type that the error is logged under; the parsing is the same for all.
template <class Record>
bool createArgs(const QByteArray& bytes, ArgList* args) {
    if (ArgList::fromByteArray(bytes, args))
        return true;
    ReadErrorLog::critical<Record>("Cannot create args");
    return false;
}

// For use as the result of a reader that refuses its arguments.
template <class Record>
bool refuse(const ArgList& args) {
    ReadErrorLog::critical<Record>("Wrong args:", args.toLogString(ArgList::Secrets::Shown));
    return false;
}

// fromArgs gives an error text that is empty on success. The text itself is dropped here, and
// refuse logs the arguments in its place.
template <class Layout, class Record>
bool readRecord(const QByteArray& bytes, Record* record) {
    ArgList args;
    if (!createArgs<Record>(bytes, &args))
        return false;
    return Layout::fromArgs(args, record).isEmpty() || refuse<Record>(args);
}

// Each element is encoded by the toByteArray overload for its type, so a new element type needs
// such an overload in NetworkMessageUtil first.
template <class Record>
QByteArray writeList(const QList<Record>& records) {
    ArgList args;
    for (const Record& record : records)
        args.appendByteArray(NetworkMessageUtil::toByteArray(record));
    return args.data();
}

// Each element starts as a copy of emptyRecord, so Record needs no default constructor. One bad
// element refuses the whole list: if the second of three is malformed, records keeps its old
// content.
template <class Record>
bool readList(const QByteArray& bytes, const Record& emptyRecord, QList<Record>* records) {
    ArgList args;
    if (!createArgs<QList<Record>>(bytes, &args))
        return false;
    QList<Record> list;
    for (qint64 i = 0; i < args.size(); ++i) {
        QByteArray recordBytes;
        Record record = emptyRecord;
        // When the element's own reader fails, it has logged already, and refuse adds an entry for
        // the list.
        if (!args.getByteArray(i, &recordBytes) || !NetworkMessageUtil::fromByteArray(recordBytes, &record))
            return refuse<QList<Record>>(args);
        list.append(record);
    }
    *records = list;
    return true;
}

} // namespace

QByteArray NetworkMessageUtil::toByteArray(const UserToRoomRelation& relation) {
    return RelationLayout::toArgs(relation).data();
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, UserToRoomRelation* relation) {
    return readRecord<RelationLayout>(bytes, relation);
}

QByteArray NetworkMessageUtil::toByteArray(const QList<UserToRoomRelation>& relations) {
    return writeList(relations);
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, QList<UserToRoomRelation>* relations) {
    return readList(bytes, UserToRoomRelation(), relations);
}

// A set has the same bytes as the list of its elements, so either reader can take them.
QByteArray NetworkMessageUtil::toByteArray(const UserToRoomRelationSet& relations) {
    return toByteArray(relations.list());
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, UserToRoomRelationSet* relations) {
    QList<UserToRoomRelation> list;
    if (!fromByteArray(bytes, &list))
        return false;
    *relations = UserToRoomRelationSet(list);
    return true;
}

QByteArray NetworkMessageUtil::toByteArray(const EntityPage& page) {
    return PageLayout::toArgs(page).data();
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, EntityPage* page) {
    return readRecord<PageLayout>(bytes, page);
}

QByteArray NetworkMessageUtil::toByteArray(const EntityPageList& pages) {
    return writeList<EntityPage>(pages);
}

// The page of zero ids without a checksum is only the starting value that PageLayout then fills.
bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, EntityPageList* pages) {
    return readList<EntityPage>(bytes, EntityPage(0, 0, QByteArray()), pages);
}

// Four arguments: the target user's id, then users, rooms and relations as nested byte arrays. The
// reader fetches them by index, so this order is part of the format.
QByteArray NetworkMessageUtil::toByteArray(const UsersToRoomsChart& chart) {
    ArgList args;
    args.appendInt64(chart.targetUserId());
    args.appendByteArray(toByteArray(chart.userIdToLastModifiedPairs()));
    args.appendByteArray(toByteArray(chart.roomIdToLastModifiedPairs()));
    args.appendByteArray(toByteArray(chart.userToRoomRelations()));
    return args.data();
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, UsersToRoomsChart* chart) {
    ArgList args;
    if (!createArgs<UsersToRoomsChart>(bytes, &args))
        return false;
    qint64 targetUserId = 0;
    QByteArray userBytes, roomBytes, relationBytes;
    EntityIdToLastModifiedMap users, rooms;
    UserToRoomRelationSet relations;
    // Evaluated from left to right, stopping at the first failure: the nested forms are decoded
    // only once all four arguments have been fetched. Arguments after the fourth aren't looked at.
    if (!args.getInt64(0, &targetUserId) || !args.getByteArray(1, &userBytes) ||
        !args.getByteArray(2, &roomBytes) || !args.getByteArray(3, &relationBytes) ||
        !fromByteArray(userBytes, &users) || !fromByteArray(roomBytes, &rooms) ||
        !fromByteArray(relationBytes, &relations))
        return refuse<UsersToRoomsChart>(args);
    *chart = UsersToRoomsChart(targetUserId, users, rooms, relations);
    return true;
}

// Entries of 9 bytes, 8 for the key and 1 for the status, with no count in front: two entries take
// 18 bytes.
QByteArray NetworkMessageUtil::toByteArray(const QMap<qint64, PresenceStatus>& statuses) {
    ByteArrayWriter writer;
    for (auto it = statuses.cbegin(); it != statuses.cend(); ++it) {
        writer.writeInt64(it.key());
        writer.writeInt8(qint8(it.value().value()));
    }
    return writer.data();
}

// Has no failing path. A tail shorter than an entry is skipped: 20 bytes give two entries and
// leave two bytes unread. If a key repeats, its last status holds.
bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, QMap<qint64, PresenceStatus>* statuses) {
    constexpr qsizetype entrySize = 9;
    QMap<qint64, PresenceStatus> read;
    for (qsizetype i = 0; i + entrySize <= bytes.size(); i += entrySize)
        read.insert(qFromLittleEndian<qint64>(bytes.constData() + i),
                    PresenceStatus::fromInt(qint8(bytes.at(i + 8))));
    *statuses = read;
    return true;
}

// The buffer gets its final size at once and may start uninitialised, because the loop fills every
// entry: three of them take 48 bytes. QMap iterates by ascending key, which the reader counts on
// for speed.
QByteArray NetworkMessageUtil::toByteArray(const QMap<qint64, qint64>& map) {
    QByteArray bytes(map.size() * IdMapEntrySize, Qt::Uninitialized);
    char* entry = bytes.data();
    for (auto it = map.cbegin(); it != map.cend(); ++it, entry += IdMapEntrySize) {
        qToLittleEndian(it.key(), entry);
        qToLittleEndian(it.value(), entry + 8);
    }
    return bytes;
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, QMap<qint64, qint64>* map) {
    // 24 bytes are refused, as 24 % 16 is 8. No bytes at all pass and give an empty map.
    if (bytes.size() % IdMapEntrySize != 0) {
        ReadErrorLog::critical<QMap<qint64, qint64>>("Invalid byteArray.length():", bytes.size());
        return false;
    }
    // Writers sort by key, so each entry read from the end belongs in front of all others.
    QMap<qint64, qint64> read;
    // For 48 bytes, i takes 32, 16 and 0. Empty input starts at -16 and never enters the loop,
    // which needs the index to be signed.
    for (qsizetype i = bytes.size() - IdMapEntrySize; i >= 0; i -= IdMapEntrySize) {
        const char* entry = bytes.constData() + i;
        // The position is only a hint: unsorted keys still land in the right place, just more
        // slowly. If a key repeats, the entry read last wins, which is the first one in the bytes.
        read.insert(read.cbegin(), qFromLittleEndian<qint64>(entry), qFromLittleEndian<qint64>(entry + 8));
    }
    *map = read;
    return true;
}

// Keys and values alternate, so entry k has its key at index 2k and its value at 2k + 1.
ArgList NetworkMessageUtil::toArgs(const QMap<qint64, QByteArray>& map) {
    ArgList args;
    for (auto it = map.cbegin(); it != map.cend(); ++it) {
        args.appendInt64(it.key());
        args.appendByteArray(it.value());
    }
    return args;
}

QByteArray NetworkMessageUtil::toByteArray(const QMap<qint64, QByteArray>& map) {
    return toArgs(map).data();
}

bool NetworkMessageUtil::fromArgs(const ArgList& args, QMap<qint64, QByteArray>* map) {
    // An odd count would leave the last key without a value.
    if (args.size() % 2 != 0)
        return refuse<QMap<qint64, QByteArray>>(args);
    QMap<qint64, QByteArray> read;
    for (qint64 i = 0; i < args.size(); i += 2) {
        qint64 key = 0;
        QByteArray value;
        if (!args.getInt64(i, &key) || !args.getByteArray(i + 1, &value))
            return refuse<QMap<qint64, QByteArray>>(args);
        // Overwrites, so the last value of a repeated key holds.
        read.insert(key, value);
    }
    *map = read;
    return true;
}

bool NetworkMessageUtil::fromByteArray(const QByteArray& bytes, QMap<qint64, QByteArray>* map) {
    ArgList args;
    // fromArgs runs only on arguments that could be parsed; whichever step fails does the logging.
    return createArgs<QMap<qint64, QByteArray>>(bytes, &args) && fromArgs(args, map);
}

} // namespace client_server_protocol
