#pragma once

#include "Storage.h"

#include <memory>

// Keeps everything in one SQLite file. What is written in one turn of the event
// loop is committed together when the turn ends.
class StorageImpl : public Storage {
public:
    // Creates the folder, the file and the tables when they are missing.
    StorageImpl(const QString& databaseFilePathName, QObject* parent);
    ~StorageImpl() override;

    UserDao* userDao() const override;
    UserPictureDao* userPictureDao() const override;
    RoomDao* roomDao() const override;
    RoomPictureDao* roomPictureDao() const override;
    UserToRoomRelationDao* userToRoomRelationDao() const override;
    TextMessageDao* textMessageDao() const override;
    AttachmentDao* attachmentDao() const override;
    AttachmentUploadTaskDao* attachmentUploadTaskDao() const override;
    AttachmentDownloadTaskDao* attachmentDownloadTaskDao() const override;
    LocalDataItemDao* localDataItemDao() const override;
    ServerPropertyDao* serverPropertyDao() const override;
    UserSessionSnapshotDao* userSessionSnapshotDao() const override;

    const QString& databaseFilePathName() const override { return m_databaseFilePathName; }
    int lostTransactionCount() const override;
    bool commitWhileInDoubt() override;
    void storeTogether(const std::function<void()>& change) override;

private:
    struct Database;

    QString m_databaseFilePathName;
    std::unique_ptr<Database> m_database;
};
