/*
 * Makes changes of the given tables fail by adding triggers to the engine's database file through
 * a database object of its own, and drops them again in the destructor.
 */
#include "FullDiskFixture.h"

#include "EngineFixture.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

FullDiskFixture::FullDiskFixture(const EngineFixture& engine, const QStringList& tableNames)
    : m_database(engine->databaseFilePathName()) {
    QCoreApplication::processEvents(); // commits, and so unlocks the file
    for (const QString& tableName : tableNames) {
        for (const QLatin1StringView event : {"INSERT"_L1, "UPDATE"_L1, "DELETE"_L1}) {
            // Three triggers for each table; one called T gets FULL_DISK_T_INSERT,
            // FULL_DISK_T_UPDATE and FULL_DISK_T_DELETE.
            const QString name = "FULL_DISK_%1_%2"_L1.arg(tableName, event);
            // ROLLBACK ends the whole transaction, where ABORT would undo just the failing
            // statement.
            m_database.exec("CREATE TRIGGER %1 BEFORE %2 ON %3 "
                            "BEGIN SELECT RAISE(ROLLBACK, 'disk full'); END"_L1.arg(name, event, tableName));
            m_triggerNames << name;
        }
    }
}

FullDiskFixture::~FullDiskFixture() {
    // Pending commits have to run first here as well, or the file could still be locked when the
    // triggers are dropped.
    QCoreApplication::processEvents();
    for (const QString& name : m_triggerNames)
        m_database.exec("DROP TRIGGER "_L1 + name);
}
