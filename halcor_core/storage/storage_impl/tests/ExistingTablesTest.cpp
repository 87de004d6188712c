/*
 * Checks that a database whose tables were created earlier, by the SQL in existingTables, still
 * works with StorageImpl. One test writes a record of each kind into it and reads it back; the
 * other compares its tables and columns with those of a database that StorageImpl creates itself.
 * Qt Test calls init() before each of them, so both start from a fresh file that holds just the
 * existing tables.
 */
#include "ExistingTables.h"
#include "Attachment.h"
#include "AttachmentDownloadTask.h"
#include "AttachmentUploadTask.h"
#include "LocalDataItem.h"
#include "Room.h"
#include "RoomPicture.h"
#include "SQLiteDatabase.h"
#include "SQLiteStatementWrapper.h"
#include "ServerProperty.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "User.h"
#include "UserPicture.h"
#include "UserSessionSnapshot.h"
#include "UserToRoomRelation.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class ExistingTablesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() {
        // The assignment destroys the previous QTemporaryDir, which removes its folder along with
        // the databases of the test before.
        m_folder = std::make_unique<QTemporaryDir>();
        m_path = m_folder->filePath(u"existing.db"_s);
        // The SQLiteDatabase is a temporary object that ends with this statement, before a
        // StorageImpl opens the same file.
        SQLiteDatabase(m_path).exec(QString::fromLatin1(existingTables));
    }

    // The queries throw when a table or column does not fit, and the macro turns that into a
    // failure of the test.
    void takeARecordOfEachKind() { QVERIFY_THROWS_NO_EXCEPTION(writeAndRead(StorageImpl(m_path, nullptr))); }

    void haveTheColumnsOfNewOnes() {
        const QString newPath = m_folder->filePath(u"new.db"_s);
        // Constructed for its effect on the file: the tables are created, and the object is gone
        // again before the columns are read.
        StorageImpl(newPath, nullptr);
        // m_path has not been opened by a StorageImpl in this test, so a table that the existing
        // database lacks shows up as a difference instead of being created on the way.
        QCOMPARE(columnsByTable(newPath), columnsByTable(m_path));
    }

private:
    // Gives one string per table, such as "USER_PICTURE:
    // USER_ID,IMAGE_DATA,PROPERTIES,CREATED_UTC_MILLIS,LAST_MODIFIED_UTC_MILLIS". The order of the
    // columns counts as well as their names, because the DAOs read the rows of SELECT * by
    // position. Types and constraints are not compared.
    static QStringList columnsByTable(const QString& path) {
        SQLiteDatabase database(path);
        // The statement points to the database and is declared after it, so it is destroyed first.
        SQLiteStatementWrapper row(u"SELECT t.name || ': ' || group_concat(c.name) "
                                   "FROM sqlite_schema t, pragma_table_info(t.name) c "
                                   "WHERE t.type = 'table' GROUP BY t.name"_s,
                                   &database);
        QStringList columns;
        while (row.nextRow())
            columns << row.nextString();
        return columns;
    }

    // The records are written from the referenced to the referring: user 1 and room 2, then
    // message 3, then attachment 5, then its two tasks. The foreign keys would refuse another
    // order. A failed QCOMPARE records the failure and leaves this function, so the later tables
    // are not tried.
    static void writeAndRead(const StorageImpl& storage) {
        QCOMPARE(storage.userDao()->nextUserId(), 1);
        // The numbers differ from field to field here and below, so that two columns read in the
        // wrong order would change the result.
        const User user(1, u"ada"_s, u"hash"_s, UserStatus::Suspended, true, UserProperties(), 5, 6);
        storage.userDao()->insertOrReplaceUser(user);
        QCOMPARE(storage.userDao()->findUserByUserId(1).toString(), user.toString());
        const UserPicture userPicture(1, "png"_ba, UserPictureProperties(), 7, 8);
        storage.userPictureDao()->insertOrReplaceUserPicture(userPicture);
        QCOMPARE(storage.userPictureDao()->findUserPictureByUserId(1).toString(), userPicture.toString());
        // The bytes "id" are stored as the hex digits 6964, so this also checks the way there and
        // back.
        const UserSessionSnapshot session("id"_ba, 1, UserSessionSnapshotProperties(), 9);
        storage.userSessionSnapshotDao()->insertUserSessionSnapshot(session);
        QVERIFY(storage.userSessionSnapshotDao()->allUserSessionSnapshots() == QList({session}));

        const Room room(2, RoomType::Private, u"room"_s, RoomProperties(), 10, 11);
        storage.roomDao()->insertOrReplaceRoom(room);
        QCOMPARE(storage.roomDao()->findRoomByRoomId(2).toString(), room.toString());
        const RoomPicture roomPicture(2, "png"_ba, RoomPictureProperties(), 12, 13);
        storage.roomPictureDao()->insertOrReplaceRoomPicture(roomPicture);
        QCOMPARE(storage.roomPictureDao()->findRoomPictureByRoomId(2).toString(), roomPicture.toString());
        const UserToRoomRelation relation(1, 2, UserToRoomRelationProperties());
        storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation(relation);
        QVERIFY(!storage.userToRoomRelationDao()->findUserToRoomRelationByUserIdAndRoomId(1, 2).isNull());

        const TextMessage textMessage(3, 1, 2, 4, TextMessageType::Issue, TextMarkupType::TextHtml, u"text"_s,
                                      TextMessageProperties(), 14, 15);
        storage.textMessageDao()->insertTextMessage(textMessage);
        QVERIFY(storage.textMessageDao()->findTextMessageByTextMessageId(3) == textMessage);
        const Attachment attachment(5, 3, 2, AttachmentState::Initial, u"file"_s, 16, "sum"_ba,
                                    AttachmentProperties(), 17, 18);
        storage.attachmentDao()->insertAttachment(attachment);
        QCOMPARE(storage.attachmentDao()->findAttachmentByAttachmentId(5).toString(), attachment.toString());
        const AttachmentUploadTask upload(5, u"up"_s, AttachmentUploadTaskState::Paused);
        storage.attachmentUploadTaskDao()->insertOrReplaceAttachmentUploadTask(upload);
        QCOMPARE(storage.attachmentUploadTaskDao()->findAttachmentUploadTaskByAttachmentId(5).toString(),
                 upload.toString());
        const AttachmentDownloadTask download(5, u"down"_s, AttachmentDownloadTaskState::Paused);
        storage.attachmentDownloadTaskDao()->insertOrReplaceAttachmentDownloadTask(download);
        QCOMPARE(storage.attachmentDownloadTaskDao()->findAttachmentDownloadTaskByAttachmentId(5).toString(),
                 download.toString());

        const ServerProperty property = ServerProperty::fromServerId("id"_ba);
        storage.serverPropertyDao()->insertOrReplaceServerProperty(property);
        QVERIFY(storage.serverPropertyDao()->findServerPropertyByServerPropertyType(
                    ServerPropertyType::ServerId) == property);
        const LocalDataItem item(6, LocalDataItemDataType::Undefined, "data"_ba);
        storage.localDataItemDao()->insertOrReplaceLocalDataItem(item);
        QCOMPARE(storage.localDataItemDao()->findLocalDataItemByLocalDataItemId(6).toString(),
                 item.toString());
    }

    // Owns the folder on disk, which is deleted along with it; m_path points inside.
    std::unique_ptr<QTemporaryDir> m_folder;
    QString m_path;
};

REGISTER_TEST(ExistingTablesTest)

#include "ExistingTablesTest.moc"
