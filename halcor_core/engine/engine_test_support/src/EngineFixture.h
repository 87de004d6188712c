#pragma once

#include "EngineImpl.h"
#include "FlatSet.h"

#include <QStringList>
#include <QTemporaryDir>

#include <memory>

class RoomType;

// An engine over a new database of its own, and what it has announced.
class EngineFixture {
public:
    enum Database { InMemory, InFile }; // FullDiskFixture and UnreadableTable need a file
    explicit EngineFixture(Database database = InMemory);

    Engine* operator->() const { return m_engine.get(); }
    engine_impl::EngineImpl* get() const { return m_engine.get(); }
    Storage* storage() const { return m_storage; }

    // Each returns the id of what it has stored. Text messages and attachments come without events.
    qint64 addUser(const QString& userName, bool isAdmin = false);
    qint64 addRoom(const RoomType& roomType, const FlatSet<qint64>& userIds, const QString& roomName = {});
    qint64 addTextMessage(qint64 userId, qint64 roomId, qint64 parentTextMessageId = 0,
                          qint64 createdUtcMillis = 1000);
    qint64 addAttachment(qint64 textMessageId);

    // The debug texts of the events since the last call.
    QStringList takeEvents();

private:
    const QTemporaryDir m_folder;
    Storage* m_storage;
    QStringList m_events;
    std::unique_ptr<engine_impl::EngineImpl> m_engine;
};
