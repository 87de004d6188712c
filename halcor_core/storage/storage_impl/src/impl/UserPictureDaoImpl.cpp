/*
 * Keeps at most one picture per user in the USER_PICTURE table of a SQLite database. The
 * constructor creates the table, so the queries can count on it, and its foreign key ties a
 * picture to a row of USER. Values are bound to the SQL and handed to m_needs; a stored picture
 * comes back through userPictureFromRow, with its properties turned from and to a byte array on
 * the way.
 */
#include "UserPictureDaoImpl.h"

#include "DaoImplNeeds.h"
#include "PicturesChecksum.h"
#include "UserPicture.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// The reads go column by column, so they must keep the column order of CREATE TABLE, which is what
// SELECT * delivers. The locals fix that order: as constructor arguments the calls could run in a
// different one.
UserPicture userPictureFromRow(SQLiteStatementWrapper* row) {
    const qint64 userId = row->nextInt64();
    const QByteArray imageData = row->nextByteArray();
    const auto properties = UserPictureProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return UserPicture(userId, imageData, properties, createdUtcMillis, lastModifiedUtcMillis);
}

} // namespace

UserPictureDaoImpl::UserPictureDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(u"CREATE TABLE IF NOT EXISTS USER_PICTURE (USER_ID INTEGER PRIMARY KEY, "
                          "IMAGE_DATA BLOB, PROPERTIES BLOB, CREATED_UTC_MILLIS INTEGER NOT NULL, "
                          "LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL, "
                          "FOREIGN KEY (USER_ID) REFERENCES USER (USER_ID))"_s);
}

void UserPictureDaoImpl::insertOrReplaceUserPicture(const UserPicture& picture) {
    m_needs->exec("INSERT OR REPLACE INTO USER_PICTURE (USER_ID, IMAGE_DATA, PROPERTIES, CREATED_UTC_MILLIS, "
                  "LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?)",
                  picture.userId(), picture.imageData(), picture.properties().toByteArray(),
                  picture.createdUtcMillis(), picture.lastModifiedUtcMillis());
}

void UserPictureDaoImpl::deleteUserPictureByUserId(qint64 userId) {
    m_needs->exec("DELETE FROM USER_PICTURE WHERE USER_ID = ?", userId);
}

UserPicture UserPictureDaoImpl::findUserPictureByUserId(qint64 userId) {
    return m_needs->find("SELECT * FROM USER_PICTURE WHERE USER_ID = ?", userPictureFromRow, userId);
}

QByteArray UserPictureDaoImpl::usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) {
    return picturesChecksum(m_needs, "USER"_L1, userIds);
}

qint64 UserPictureDaoImpl::userPictureLastModifiedUtcMillisByUserId(qint64 userId) {
    // -1 is the answer for a user without a picture, which keeps it apart from a stored time of 0.
    return m_needs->number("SELECT LAST_MODIFIED_UTC_MILLIS FROM USER_PICTURE WHERE USER_ID = ?", -1, userId);
}

QHash<qint64, qint64> UserPictureDaoImpl::userIdToPictureLastModifiedUtcMillis() {
    QHash<qint64, qint64> times;
    m_needs->forEachRow("SELECT USER_ID, LAST_MODIFIED_UTC_MILLIS FROM USER_PICTURE",
                        [&times](SQLiteStatementWrapper* row) {
                            // Read in a statement of its own, because two reads inside the insert
                            // call could run in either order.
                            const qint64 userId = row->nextInt64();
                            times.insert(userId, row->nextInt64());
                        });
    return times;
}

qint64 UserPictureDaoImpl::userPictureCount() {
    return m_needs->number("SELECT COUNT (*) FROM USER_PICTURE", 0);
}

} // namespace storage_impl
