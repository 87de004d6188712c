#pragma once

#include <QtGlobal>

// The kinds of records that get their ids from the storage's counters.
class EntityType {
public:
    enum Value : qint8 { User = 1, Room = 2, TextMessage = 3, Attachment = 5, LocalDataItem = 6 };

    constexpr EntityType(Value value) : m_value(value) {}

    constexpr int value() const { return m_value; }

private:
    Value m_value;
};
