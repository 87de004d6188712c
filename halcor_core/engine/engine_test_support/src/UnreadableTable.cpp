/*
 * Hides one table from the engine by renaming it in the database file, and gives it its name back
 * in the destructor.
 */
#include "UnreadableTable.h"

#include "EngineFixture.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

UnreadableTable::UnreadableTable(const EngineFixture& engine, const QString& name)
    : m_database(engine->databaseFilePathName()), m_name(name) {
    QCoreApplication::processEvents(); // commits, and so unlocks the file
    // The new name is fixed, so just one table of a database can be hidden at a time.
    m_database.exec("ALTER TABLE %1 RENAME TO UNREADABLE"_L1.arg(name));
    // Records already in the cache would otherwise still be found without reading the table.
    engine->clearStorageCache();
}

UnreadableTable::~UnreadableTable() {
    m_database.exec("ALTER TABLE UNREADABLE RENAME TO "_L1 + m_name);
}
