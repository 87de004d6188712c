#pragma once

#include "Engine.h"
#include "FlatSet.h"

#include <QTimer>

#include <chrono>

class Storage;

namespace engine_impl {

class EngineImpl : public Engine {
public:
    // Of messages that belong together. More go in turns: the database rewrites much of its file for them,
    // and everybody waits.
    static constexpr qsizetype DeletedAtOnce = 500;
    static constexpr qsizetype DeletedInOneTurn = 100;
    static constexpr std::chrono::milliseconds PauseBetweenTurns{50};

    // Takes over the storage and deletes it before the sub-engines.
    EngineImpl(Storage* storage, QObject* parent);

    UserEngine* userEngine() const override { return m_userEngine; }
    UserPictureEngine* userPictureEngine() const override { return m_userPictureEngine; }
    RoomEngine* roomEngine() const override { return m_roomEngine; }
    RoomPictureEngine* roomPictureEngine() const override { return m_roomPictureEngine; }
    UserToRoomRelationEngine* userToRoomRelationEngine() const override { return m_userToRoomRelationEngine; }
    TextMessageEngine* textMessageEngine() const override { return m_textMessageEngine; }
    AttachmentEngine* attachmentEngine() const override { return m_attachmentEngine; }
    AttachmentUploadTaskEngine* attachmentUploadTaskEngine() const override {
        return m_attachmentUploadTaskEngine;
    }
    AttachmentDownloadTaskEngine* attachmentDownloadTaskEngine() const override {
        return m_attachmentDownloadTaskEngine;
    }
    LocalDataItemEngine* localDataItemEngine() const override { return m_localDataItemEngine; }
    ServerPropertyEngine* serverPropertyEngine() const override { return m_serverPropertyEngine; }
    UserSessionSnapshotEngine* userSessionSnapshotEngine() const override {
        return m_userSessionSnapshotEngine;
    }

    const QString& databaseFilePathName() const override;
    void clearStorageCache() const override;
    void storeTogether(const std::function<void()>& change) override;

    // To be called once the change is stored; the receivers have run when it returns. Throws before they hear
    // of it when the database is known to fail and does so again.
    void announce(const EngineEvent& event);
    // Before the attachments themselves: the database refuses to delete what a task still refers to.
    void deleteAttachmentTasks(const FlatSet<qint64>& attachmentIds);
    // Without their comments and without events. Gives the ids of their attachments, which go as well.
    FlatSet<qint64> deleteTextMessages(const FlatSet<qint64>& textMessageIds);

private:
    FlatSet<qint64> deleteAttachments(qint64 textMessageId);
    void checkForLostChanges();

    Storage* m_storage;
    UserEngine* m_userEngine = nullptr;
    UserPictureEngine* m_userPictureEngine = nullptr;
    RoomEngine* m_roomEngine = nullptr;
    RoomPictureEngine* m_roomPictureEngine = nullptr;
    UserToRoomRelationEngine* m_userToRoomRelationEngine = nullptr;
    TextMessageEngine* m_textMessageEngine = nullptr;
    AttachmentEngine* m_attachmentEngine = nullptr;
    AttachmentUploadTaskEngine* m_attachmentUploadTaskEngine = nullptr;
    AttachmentDownloadTaskEngine* m_attachmentDownloadTaskEngine = nullptr;
    LocalDataItemEngine* m_localDataItemEngine = nullptr;
    ServerPropertyEngine* m_serverPropertyEngine = nullptr;
    UserSessionSnapshotEngine* m_userSessionSnapshotEngine = nullptr;

    QTimer m_turnTimer;
    int m_lostTransactionCount = 0; // before the turn's first announcement of what was not committed yet
};

} // namespace engine_impl
