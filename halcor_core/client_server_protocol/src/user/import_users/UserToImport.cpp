/*
 * Builds users to import and turns them into bytes and back. One Serializer serves both the single
 * user and the list, and the order of its fields is the wire order, so both sides must agree on
 * it. Reading a list goes through the reading of a single user for each element.
 */
#include "UserToImport.h"

#include "ArgReader.h"
#include "RecordSerializer.h"
#include "SharedNull.h"

namespace client_server_protocol {

namespace {

using Serializer = BasicRecordSerializer<
    ReadErrors::Silent, UserToImport, Field<String, &UserToImport::userName>,
    Field<String, &UserToImport::password>, Field<Enum<UserStatus>, &UserToImport::userStatus>,
    Field<Bool, &UserToImport::isAdmin>, Field<SelfEncoded<UserProperties>, &UserToImport::userProperties>,
    Field<Int64Set, &UserToImport::roomIds>, Field<Int64Set, &UserToImport::moderatedRoomIds>>;

} // namespace

UserToImport::UserToImport() : d(sharedNull<Data>()) {}

// The braces fill Data by position: the empty pair is the QSharedData base, and false is isNull.
// Both room sets have the same type, so swapping them would still compile.
UserToImport::UserToImport(const QString& userName, const QString& password, UserStatus userStatus,
                           bool isAdmin, const UserProperties& userProperties, const FlatSet<qint64>& roomIds,
                           const FlatSet<qint64>& moderatedRoomIds)
    : d(new Data{
          {}, false, userName, password, userStatus, isAdmin, userProperties, roomIds, moderatedRoomIds}) {}

QByteArray UserToImport::toByteArray() const {
    return Serializer::toByteArray(*this);
}

QByteArray UserToImport::toByteArray(const QList<UserToImport>& users) {
    return Serializer::toByteArray(users);
}

bool UserToImport::fromByteArray(const QByteArray& bytes, UserToImport* user) {
    return Serializer::fromByteArray(bytes, user);
}

// Lenient: the list ends at the first element that is no byte array, and that one counts as a null user.
bool UserToImport::fromByteArray(const QByteArray& bytes, QList<UserToImport>* users) {
    ArgReader reader(bytes);
    QList<UserToImport> read;
    while (reader.hasNext()) {
        UserToImport user;
        // One refused element refuses the whole list: with three elements and a bad second, the
        // third is not read and *users keeps its old content.
        if (!fromByteArray(reader.nextByteArray(), &user))
            return false;
        read.append(user);
    }
    *users = read;
    return true;
}

} // namespace client_server_protocol
