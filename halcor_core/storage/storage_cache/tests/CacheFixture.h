#pragma once

#include "Room.h"
#include "StorageCache.h"
#include "StorageImpl.h"
#include "User.h"

#include <memory>

// A database in memory that can claim to have lost a transaction.
class TestStorage : public StorageImpl {
public:
    TestStorage() : StorageImpl(QStringLiteral(":memory:"), nullptr) {}

    int lostTransactionCount() const override { return lostCount; }

    int lostCount = 0;
};

// The storage cache in front of a database that a test can also reach directly.
// What is changed there is seen through the cache only if the cache reads it anew.
class CacheFixture {
public:
    CacheFixture() : database(new TestStorage), cache(StorageCache::createImpl(database, nullptr)) {}

    StorageCache* operator->() const { return cache.get(); }

    static User makeUser(qint64 userId, const QString& userName, bool isAdmin = false) {
        return User(userId, userName, QString(), UserStatus::Active, isAdmin, UserProperties(), 1, 1);
    }

    static Room makeRoom(qint64 roomId, const QString& roomName) {
        return Room(roomId, RoomType::Public, roomName, RoomProperties(), 1, 1);
    }

    // The users and rooms from 1 to this number.
    static void addUsersAndRooms(const Storage* storage, int count) {
        for (int id = 1; id <= count; ++id) {
            storage->userDao()->insertOrReplaceUser(makeUser(id, QString::number(id)));
            storage->roomDao()->insertOrReplaceRoom(makeRoom(id, QString::number(id)));
        }
    }

    TestStorage* const database;
    const std::unique_ptr<StorageCache> cache;
};
