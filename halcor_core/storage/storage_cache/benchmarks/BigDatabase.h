#pragma once

#include "StorageCache.h"
#include "TextMessage.h"

#include <QTemporaryDir>

#include <memory>

// One million messages, two thirds of them in one room.
class BigDatabase {
public:
    static constexpr int userCount = 100;
    static constexpr int roomCount = 50;
    static constexpr qint64 messageCount = 1'000'000;
    static constexpr qint64 bigRoomId = 1;
    static constexpr qint64 userId = 1; // has read all messages but every hundredth
    static constexpr qint64 commentedTextMessageId = 499'801;

    // Made for the first benchmark that asks for it.
    static const BigDatabase& instance();

    // The SQL storage itself; the cache lies in front of it.
    Storage* database() const { return m_database; }
    StorageCache* cache() const { return m_cache.get(); }

    static TextMessage makeMessage(qint64 textMessageId, qint64 roomId, qint64 parentTextMessageId = 0);
    // Commits, as the event loop does after each of its turns.
    static void endTurn();

private:
    BigDatabase();

    void addUsersAndRooms() const;
    void addMessages() const;

    QTemporaryDir m_folder;
    Storage* m_database;
    std::unique_ptr<StorageCache> m_cache;
};
