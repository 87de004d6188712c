/*
 * Stores user accounts in the SQLite table USER, one row for each id and with unique names.
 * Queries for whole users pass their rows to userFromRow, which relies on the column order of the
 * table created in the constructor.
 */
#include "UserDaoImpl.h"

#include "DaoImplNeeds.h"
#include "EntityType.h"
#include "UserSet.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// The columns are read one after another into locals, in the order of CREATE TABLE. Reading them
// inside the constructor call would leave their order to the compiler.
User userFromRow(SQLiteStatementWrapper* row) {
    const qint64 userId = row->nextInt64();
    const QString userName = row->nextString();
    const QString passwordHash = row->nextString();
    const auto status = UserStatus::fromInt(row->nextInt32());
    const bool isAdmin = row->nextBool();
    const auto properties = UserProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return User(userId, userName, passwordHash, status, isAdmin, properties, createdUtcMillis,
                lastModifiedUtcMillis);
}

} // namespace

UserDaoImpl::UserDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS USER (USER_ID INTEGER PRIMARY KEY, "
        "USER_NAME TEXT UNIQUE NOT NULL, PASSWORD_HASH TEXT NOT NULL, "
        "ACCOUNT_STATUS INTEGER NOT NULL, IS_ADMIN INTEGER NOT NULL, PROPERTIES BLOB, "
        "CREATED_UTC_MILLIS INTEGER NOT NULL, LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL)"_s);
    m_needs->createIndexesIfNotExists(u"USER"_s, {u"USER_NAME"_s, u"IS_ADMIN"_s});
}

qint64 UserDaoImpl::nextUserId() {
    return m_needs->nextEntityId(EntityType::User);
}

void UserDaoImpl::insertOrReplaceUser(const User& user) {
    // Both statements share the same eight values, and UPDATE numbers them since its id comes
    // last. Updating in place keeps the row that messages refer to, while INSERT OR REPLACE would
    // delete and recreate it. In either statement, OR REPLACE also removes another user who has
    // the same name.
    m_needs->updateOrInsert(
        "UPDATE OR REPLACE USER SET USER_NAME = ?2, PASSWORD_HASH = ?3, ACCOUNT_STATUS = ?4, IS_ADMIN = ?5, "
        "PROPERTIES = ?6, CREATED_UTC_MILLIS = ?7, LAST_MODIFIED_UTC_MILLIS = ?8 WHERE USER_ID = ?1",
        "INSERT OR REPLACE INTO USER (USER_ID, USER_NAME, PASSWORD_HASH, ACCOUNT_STATUS, IS_ADMIN, "
        "PROPERTIES, CREATED_UTC_MILLIS, LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        user.userId(), user.userName(), user.passwordHash(), user.status().value(), user.isAdmin(),
        user.properties().toByteArray(), user.createdUtcMillis(), user.lastModifiedUtcMillis());
}

void UserDaoImpl::deleteUserByUserId(qint64 userId) {
    m_needs->exec("DELETE FROM USER WHERE USER_ID = ?", userId);
}

User UserDaoImpl::findUserByUserId(qint64 userId) {
    return m_needs->find("SELECT * FROM USER WHERE USER_ID = ?", userFromRow, userId);
}

User UserDaoImpl::findUserByUserName(const QString& userName) {
    // The column has SQLite's default collation, so upper and lower case are different names.
    return m_needs->find("SELECT * FROM USER WHERE USER_NAME = ?", userFromRow, userName);
}

UserSet UserDaoImpl::selectAllUsers() {
    return m_needs->select<UserSet>("SELECT * FROM USER ORDER BY USER_ID ASC", userFromRow);
}

UserSet UserDaoImpl::selectUsersByAdminRole(bool isAdmin) {
    // The comparison turns any stored number into 0 or 1 before it is matched with the flag. A
    // stored 2 counts as an admin, too.
    return m_needs->select<UserSet>("SELECT * FROM USER WHERE (IS_ADMIN != 0) = ? ORDER BY USER_ID ASC",
                                    userFromRow, isAdmin);
}

} // namespace storage_impl
