#pragma once

#include <QStringList>

#include <chrono>

// What an organisation has stored after years: 5,000 people with pictures and phones, 16,000 rooms and 1.5
// million messages.
struct GrownOrganisation {
    static constexpr std::chrono::milliseconds Age = std::chrono::years(3);

    // Writes everything into the database of a server that isn't running.
    explicit GrownOrganisation(const QString& databasePath);

    // People who are all in these two rooms, besides others of their own.
    QStringList userNames;
    qint64 emptyRoomId;
    qint64 largeRoomId; // with 200,000 messages
};
