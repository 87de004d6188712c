/*
 * Stores each server property as one row of SERVER_PROPERTY, keyed by its type number, with the
 * value as a blob. The constructor creates the table, so both methods can rely on it.
 */
#include "ServerPropertyDaoImpl.h"

#include "DaoImplNeeds.h"
#include "ServerProperty.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// Reads the type before the data, as SELECT * returns them in table order.
ServerProperty serverPropertyFromRow(SQLiteStatementWrapper* row) {
    const auto type = ServerPropertyType::fromInt(row->nextInt32());
    return ServerProperty::fromTypeAndData(type, row->nextByteArray());
}

} // namespace

ServerPropertyDaoImpl::ServerPropertyDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS SERVER_PROPERTY (TYPE INTEGER PRIMARY KEY, DATA BLOB)"_s);
}

void ServerPropertyDaoImpl::insertOrReplaceServerProperty(const ServerProperty& property) {
    // TYPE is the primary key, so a second write of a type replaces the first.
    m_needs->exec("INSERT OR REPLACE INTO SERVER_PROPERTY (TYPE, DATA) VALUES (?, ?)",
                  property.type().value(), property.data());
}

ServerProperty ServerPropertyDaoImpl::findServerPropertyByServerPropertyType(const ServerPropertyType& type) {
    return m_needs->find("SELECT * FROM SERVER_PROPERTY WHERE TYPE = ?", serverPropertyFromRow, type.value());
}

} // namespace storage_impl
