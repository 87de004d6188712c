/*
 * Opens the SQLite file, creates what is missing in it and hands out one DAO for each table.
 * Everything runs over a single connection, which the DAOs share through one DaoImplNeeds. The
 * order is fixed: first the folder, then the connection with its settings, then the tables, and
 * last the indexes that need those tables. The calls about transactions are passed on to the
 * shared DaoImplNeeds.
 */
#include "StorageImpl.h"

#include "AttachmentDaoImpl.h"
#include "AttachmentDownloadTaskDaoImpl.h"
#include "AttachmentUploadTaskDaoImpl.h"
#include "DaoImplNeeds.h"
#include "DataLayerException.h"
#include "LocalDataItemDaoImpl.h"
#include "RoomDaoImpl.h"
#include "RoomPictureDaoImpl.h"
#include "ServerPropertyDaoImpl.h"
#include "TextMessageDaoImpl.h"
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
    // Asks for the class by its name, so this library needn't link to Qt Widgets. The application
    // object must exist before a storage is created.
    return QCoreApplication::instance()->inherits("QApplication");
}

// Must run before the connection is opened: SQLite creates a missing file, but not the folder for
// it.
void prepareFolder(const QString& databaseFilePathName) {
    if (databaseFilePathName.isEmpty())
        throw DataLayerException(u"StorageImpl::StorageImpl(const QString &, QObject *):68"_s,
                                 u"The databaseFilePathName is empty."_s);
    const QString folderPath = QFileInfo(databaseFilePathName).absolutePath();
    // mkpath creates missing parents too and also succeeds when the folder is already there.
    if (!QDir().mkpath(folderPath))
        throw DataLayerException(u"StorageImpl::StorageImpl(const QString &, QObject *):82"_s,
                                 "Cannot create folder: "_L1 + folderPath);
}

class Connection : public SQLiteDatabase {
public:
    explicit Connection(const QString& databaseFilePathName) : SQLiteDatabase(databaseFilePathName) {
        // SQLite doesn't enforce foreign keys unless each connection asks for it. Without this
        // line the REFERENCES in the tables would have no effect.
        exec(u"PRAGMA foreign_keys = ON"_s);
        // A deleted journal comes back after a power cut, and undoes the commit; an emptied one doesn't. One
        // that kept its size would let changes begin on a full disk, to fail only after the answer.
        exec(m_hasWriteAheadLog ? u"PRAGMA journal_mode = WAL"_s : u"PRAGMA journal_mode = TRUNCATE"_s);
    }

    // This body runs before the base class is destroyed, so statements can still be executed.
    ~Connection() {
        try {
            // Tidies up beside the database file: the log is written back into it, or the emptied
            // journal is removed.
            exec(m_hasWriteAheadLog ? u"PRAGMA wal_checkpoint(3)"_s : u"PRAGMA journal_mode = DELETE"_s);
        } catch (const DataLayerException& exception) {
            // An exception that left a destructor would end the program, so a failure here is only
            // logged.
            qCritical() << exception.toString();
        }
    }

private:
    // Initialised before the constructor's body and never changed, so that the destructor matches
    // the journal mode chosen at the start.
    const bool m_hasWriteAheadLog = wantsWriteAheadLog();
};

// What many clients ask at once about whole rooms and all pictures is answered from these alone: in the
// tables it stands between texts and images. A full disk doesn't keep the server from starting without them.
void createSummaryIndexes(DaoImplNeeds* needs) {
    try {
        // Decides only about the message in the log. A new database has no messages and stays
        // silent, and so does one that already has the index.
        if (needs->number("SELECT EXISTS (SELECT 1 FROM TEXT_MESSAGE) AND NOT EXISTS "
                          "(SELECT 1 FROM sqlite_master WHERE name = 'IDX_TEXT_MESSAGE_SUMMARY')",
                          0) != 0)
            qInfo() << "Making an index of all messages, which is done once. Millions take minutes.";
        // The index of messages begins with ROOM_ID, so the entries of one room lie together in
        // the order of their ids, with the other columns at hand. IF NOT EXISTS makes this cheap
        // on later starts.
        needs->execSqlQuery(
            u"CREATE INDEX IF NOT EXISTS IDX_USER_PICTURE_SUMMARY ON USER_PICTURE(LAST_MODIFIED_UTC_MILLIS);"
            "CREATE INDEX IF NOT EXISTS IDX_ROOM_PICTURE_SUMMARY ON ROOM_PICTURE(LAST_MODIFIED_UTC_MILLIS);"
            "CREATE INDEX IF NOT EXISTS IDX_TEXT_MESSAGE_SUMMARY ON TEXT_MESSAGE(ROOM_ID, TEXT_MESSAGE_ID, "
            "PARENT_TEXT_MESSAGE_ID, USER_ID, CREATED_UTC_MILLIS, LAST_MODIFIED_UTC_MILLIS)"_s);
    } catch (const DataLayerException& exception) {
        qCritical() << "Returning clients wait longer until a later start makes these indexes:"
                    << exception.toString();
    }
}

} // namespace

// Built from top to bottom, which also creates the tables in this order: a table
// stands below those it refers to.
struct StorageImpl::Database {
    explicit Database(const QString& databaseFilePathName) : connection(databaseFilePathName) {}

    // As the first member it is destroyed last, after everything that points to it.
    Connection connection;
    DaoImplNeeds needs{&connection};
    UserDaoImpl userDao{&needs};
    UserPictureDaoImpl userPictureDao{&needs};
    RoomDaoImpl roomDao{&needs};
    RoomPictureDaoImpl roomPictureDao{&needs};
    UserToRoomRelationDaoImpl userToRoomRelationDao{&needs};
    TextMessageDaoImpl textMessageDao{&needs};
    AttachmentDaoImpl attachmentDao{&needs};
    AttachmentUploadTaskDaoImpl attachmentUploadTaskDao{&needs};
    AttachmentDownloadTaskDaoImpl attachmentDownloadTaskDao{&needs};
    LocalDataItemDaoImpl localDataItemDao{&needs};
    ServerPropertyDaoImpl serverPropertyDao{&needs};
    UserSessionSnapshotDaoImpl userSessionSnapshotDao{&needs};
};

StorageImpl::StorageImpl(const QString& databaseFilePathName, QObject* parent)
    : Storage(parent), m_databaseFilePathName(databaseFilePathName) {
    prepareFolder(databaseFilePathName);
    // When opening the file or creating a table fails, the exception leaves the constructor and no
    // half-built storage remains.
    m_database = std::make_unique<Database>(databaseFilePathName);
    createSummaryIndexes(&m_database->needs);
}

// Defined here because the header only declares Database, and unique_ptr needs the complete type
// to delete it.
StorageImpl::~StorageImpl() = default;

// This pointer and those below belong to the storage and are valid only as long as it lives. A
// const storage still hands out DAOs that write, as unique_ptr doesn't pass constness on.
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

TextMessageDao* StorageImpl::textMessageDao() const {
    return &m_database->textMessageDao;
}

AttachmentDao* StorageImpl::attachmentDao() const {
    return &m_database->attachmentDao;
}

AttachmentUploadTaskDao* StorageImpl::attachmentUploadTaskDao() const {
    return &m_database->attachmentUploadTaskDao;
}

AttachmentDownloadTaskDao* StorageImpl::attachmentDownloadTaskDao() const {
    return &m_database->attachmentDownloadTaskDao;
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

// A cache above the storage compares this number to learn that writes it remembers never reached
// the file.
int StorageImpl::lostTransactionCount() const {
    return m_database->needs.lostTransactionCount();
}

bool StorageImpl::commitWhileInDoubt() {
    return m_database->needs.commitWhileInDoubt();
}

void StorageImpl::storeTogether(const std::function<void()>& change) {
    m_database->needs.storeTogether(change);
}
