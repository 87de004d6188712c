#include "StorageImpl.h"

#include "DaoImplNeeds.h"
#include "DataLayerException.h"
#include "LocalDataItemDaoImpl.h"
#include "RoomDaoImpl.h"
#include "RoomPictureDaoImpl.h"
#include "ServerPropertyDaoImpl.h"
#include "UserDaoImpl.h"
#include "UserPictureDaoImpl.h"
#include "UserSessionSnapshotDaoImpl.h"
#include "UserToRoomRelationDaoImpl.h"

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;
using namespace storage_impl;

namespace {

// Only the server writes its file; a program with windows may read while it writes.
bool wantsWriteAheadLog() {
    return QCoreApplication::instance()->inherits("QApplication");
}

void prepareFolder(const QString& databaseFilePathName) {
    if (databaseFilePathName.isEmpty())
        throw DataLayerException(u"StorageImpl::StorageImpl(const QString &, QObject *):68"_s,
                                 u"The databaseFilePathName is empty."_s);
    const QString folderPath = QFileInfo(databaseFilePathName).absolutePath();
    if (!QDir().mkpath(folderPath))
        throw DataLayerException(u"StorageImpl::StorageImpl(const QString &, QObject *):82"_s,
                                 "Cannot create folder: "_L1 + folderPath);
}

class Connection : public SQLiteDatabase {
public:
    explicit Connection(const QString& databaseFilePathName) : SQLiteDatabase(databaseFilePathName) {
        exec(u"PRAGMA foreign_keys = ON"_s);
        if (m_hasWriteAheadLog)
            exec(u"PRAGMA journal_mode = WAL"_s);
    }

    ~Connection() {
        if (!m_hasWriteAheadLog)
            return;
        try {
            exec(u"PRAGMA wal_checkpoint(3)"_s);
        } catch (const DataLayerException& exception) {
            qCritical() << exception.toString();
        }
    }

private:
    const bool m_hasWriteAheadLog = wantsWriteAheadLog();
};

} // namespace

// Built from top to bottom, which also creates the tables in this order: a table
// stands below those it refers to.
struct StorageImpl::Database {
    explicit Database(const QString& databaseFilePathName) : connection(databaseFilePathName) {}

    Connection connection;
    DaoImplNeeds needs{&connection};
    UserDaoImpl userDao{&needs};
    UserPictureDaoImpl userPictureDao{&needs};
    RoomDaoImpl roomDao{&needs};
    RoomPictureDaoImpl roomPictureDao{&needs};
    UserToRoomRelationDaoImpl userToRoomRelationDao{&needs};
    LocalDataItemDaoImpl localDataItemDao{&needs};
    ServerPropertyDaoImpl serverPropertyDao{&needs};
    UserSessionSnapshotDaoImpl userSessionSnapshotDao{&needs};
};

StorageImpl::StorageImpl(const QString& databaseFilePathName, QObject* parent)
    : Storage(parent), m_databaseFilePathName(databaseFilePathName) {
    prepareFolder(databaseFilePathName);
    m_database = std::make_unique<Database>(databaseFilePathName);
}

StorageImpl::~StorageImpl() = default;

UserDao* StorageImpl::userDao() const {
    return &m_database->userDao;
}

UserPictureDao* StorageImpl::userPictureDao() const {
    return &m_database->userPictureDao;
}

RoomDao* StorageImpl::roomDao() const {
    return &m_database->roomDao;
}

RoomPictureDao* StorageImpl::roomPictureDao() const {
    return &m_database->roomPictureDao;
}

UserToRoomRelationDao* StorageImpl::userToRoomRelationDao() const {
    return &m_database->userToRoomRelationDao;
}

// The tables of messages and attachments are still to come.
TextMessageDao* StorageImpl::textMessageDao() const {
    return nullptr;
}

AttachmentDao* StorageImpl::attachmentDao() const {
    return nullptr;
}

AttachmentUploadTaskDao* StorageImpl::attachmentUploadTaskDao() const {
    return nullptr;
}

AttachmentDownloadTaskDao* StorageImpl::attachmentDownloadTaskDao() const {
    return nullptr;
}

LocalDataItemDao* StorageImpl::localDataItemDao() const {
    return &m_database->localDataItemDao;
}

ServerPropertyDao* StorageImpl::serverPropertyDao() const {
    return &m_database->serverPropertyDao;
}

UserSessionSnapshotDao* StorageImpl::userSessionSnapshotDao() const {
    return &m_database->userSessionSnapshotDao;
}

int StorageImpl::lostTransactionCount() const {
    return m_database->needs.lostTransactionCount();
}
