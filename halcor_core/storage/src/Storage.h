#pragma once

#include "AttachmentDao.h"
#include "AttachmentDownloadTaskDao.h"
#include "AttachmentUploadTaskDao.h"
#include "LocalDataItemDao.h"
#include "RoomDao.h"
#include "RoomPictureDao.h"
#include "ServerPropertyDao.h"
#include "TextMessageDao.h"
#include "UserDao.h"
#include "UserPictureDao.h"
#include "UserSessionSnapshotDao.h"
#include "UserToRoomRelationDao.h"

#include <QObject>
#include <QString>

#include <functional>

// All stored data, one access object for each kind of record. Everything runs on
// the main thread; a database failure is thrown as DataLayerException.
class Storage : public QObject {
public:
    using QObject::QObject;

    virtual UserDao* userDao() const = 0;
    virtual UserPictureDao* userPictureDao() const = 0;
    virtual RoomDao* roomDao() const = 0;
    virtual RoomPictureDao* roomPictureDao() const = 0;
    virtual UserToRoomRelationDao* userToRoomRelationDao() const = 0;
    virtual TextMessageDao* textMessageDao() const = 0;
    virtual AttachmentDao* attachmentDao() const = 0;
    virtual AttachmentUploadTaskDao* attachmentUploadTaskDao() const = 0;
    virtual AttachmentDownloadTaskDao* attachmentDownloadTaskDao() const = 0;
    virtual LocalDataItemDao* localDataItemDao() const = 0;
    virtual ServerPropertyDao* serverPropertyDao() const = 0;
    virtual UserSessionSnapshotDao* userSessionSnapshotDao() const = 0;

    virtual const QString& databaseFilePathName() const = 0;

    virtual void clearCache() {}
    virtual void saveCache() {}

    // How often the database has dropped writes that callers already took for done, as it
    // does when the disk is full. Whoever keeps copies must drop them when this has grown.
    virtual int lostTransactionCount() const { return 0; }
    // Commits what has been written, when the database has lately lost something and may do so again.
    // True when it did: nothing written so far can be lost any more.
    virtual bool commitWhileInDoubt() { return false; }
    // Stores all changes that the function makes, or throws and stores none. They are committed when this
    // returns, and not before.
    virtual void storeTogether(const std::function<void()>& change) = 0;
};
