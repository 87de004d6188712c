#pragma once

#include "SQLiteDatabase.h"

#include <QStringList>

class EngineFixture;

// While it lives, the database fails as on a full disk: a change of these tables' rows is refused, and
// everything that is not committed yet is rolled back with it.
class FullDiskFixture {
public:
    FullDiskFixture(const EngineFixture& engine, const QStringList& tableNames);
    ~FullDiskFixture();

private:
    SQLiteDatabase m_database;
    QStringList m_triggerNames;
};
