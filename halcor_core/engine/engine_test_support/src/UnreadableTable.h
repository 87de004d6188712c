#pragma once

#include "SQLiteDatabase.h"

class EngineFixture;

// While it lives, the engine can't read one of its tables, as on a disk that fails.
class UnreadableTable {
public:
    UnreadableTable(const EngineFixture& engine, const QString& name);
    ~UnreadableTable();

private:
    SQLiteDatabase m_database;
    const QString m_name;
};
