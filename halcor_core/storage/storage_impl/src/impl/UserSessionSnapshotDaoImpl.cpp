/*
 * Stores user sessions in a SQLite table so that they can be read back as a whole list. A session
 * id is raw bytes in memory and hex digits in the table: inserting and deleting encode it with
 * toHex(), and userSessionSnapshotFromRow decodes it again. The constructor creates the table
 * before the other methods use it.
 */
#include "UserSessionSnapshotDaoImpl.h"

#include "ByteArrayUtil.h"
#include "DaoImplNeeds.h"
#include "UserSessionSnapshot.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

UserSessionSnapshot userSessionSnapshotFromRow(SQLiteStatementWrapper* row) {
    const QString userSessionIdHex = row->nextString();
    QByteArray userSessionId;
    // An id that is no valid hex is logged but does not stop the reading: the row still yields a
    // snapshot, and the remaining columns are read in their usual order.
    if (!ByteArrayUtil::fromHex(userSessionIdHex.toUtf8(), &userSessionId))
        qCritical() << "Cannot parse userSessionIdHex:" << userSessionIdHex;
    const qint64 userId = row->nextInt64();
    const auto properties = UserSessionSnapshotProperties::fromByteArray(row->nextByteArray());
    return UserSessionSnapshot(userSessionId, userId, properties, row->nextInt64());
}

} // namespace

UserSessionSnapshotDaoImpl::UserSessionSnapshotDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(u"CREATE TABLE IF NOT EXISTS USER_SESSION_SNAPSHOT "
                          "(USER_SESSION_ID TEXT PRIMARY KEY, USER_ID INTEGER NOT NULL, "
                          "PROPERTIES BLOB NOT NULL, LAST_ACCESSED_BY_CLIENT_UTC_MILLIS INTEGER NOT NULL, "
                          "FOREIGN KEY (USER_ID) REFERENCES USER (USER_ID))"_s);
}

QList<UserSessionSnapshot> UserSessionSnapshotDaoImpl::allUserSessionSnapshots() const {
    return m_needs->select<QList<UserSessionSnapshot>>("SELECT * FROM USER_SESSION_SNAPSHOT",
                                                       userSessionSnapshotFromRow);
}

// The column says TEXT, but the ids have always been stored as blobs, and a blob equals no text.
void UserSessionSnapshotDaoImpl::insertUserSessionSnapshot(const UserSessionSnapshot& snapshot) {
    // A plain INSERT, unlike that of the pictures and relations: a session id that is already
    // stored breaks the primary key instead of replacing the row.
    m_needs->exec("INSERT INTO USER_SESSION_SNAPSHOT (USER_SESSION_ID, USER_ID, PROPERTIES, "
                  "LAST_ACCESSED_BY_CLIENT_UTC_MILLIS) VALUES (?, ?, ?, ?)",
                  snapshot.userSessionId().toHex(), snapshot.userId(), snapshot.properties().toByteArray(),
                  snapshot.lastAccessedByClientUtcMillis());
}

void UserSessionSnapshotDaoImpl::deleteUserSessionSnapshotByUserSessionId(const QByteArray& userSessionId) {
    // The id must be bound as the same QByteArray of hex digits as on insertion. Converted to a
    // QString it would be bound as text and match no row.
    m_needs->exec("DELETE FROM USER_SESSION_SNAPSHOT WHERE USER_SESSION_ID = ?", userSessionId.toHex());
}

void UserSessionSnapshotDaoImpl::deleteAllUserSessionSnapshots() {
    m_needs->exec("DELETE FROM USER_SESSION_SNAPSHOT");
}

} // namespace storage_impl
