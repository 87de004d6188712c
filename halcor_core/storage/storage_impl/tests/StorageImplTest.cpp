/*
 * Tests the SQLite storage from two sides: through StorageImpl and its DAOs, and through
 * DaoImplNeeds placed directly on a SQLiteDatabase, where transactions can be watched. A write
 * through DaoImplNeeds opens a transaction that stays open until the event loop turns, so a test
 * calls endTurn() before it expects rows to be visible to another connection. Failures are
 * provoked with size limits, constraints and a bare ROLLBACK. The tests then look at the surviving
 * rows, the count of lost transactions and the captured log.
 */
#include "StorageImpl.h"
#include "DaoImplNeeds.h"
#include "DataLayerException.h"
#include "EntityType.h"
#include "FileSizeLimit.h"
#include "LocalDataItem.h"
#include "LocalDataItemDaoImpl.h"
#include "LogCapture.h"
#include "ServerProperty.h"
#include "TestRegistry.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using namespace storage_impl;

namespace {

// Does what the event loop does at the end of a turn.
void endTurn() {
    // A commit that DaoImplNeeds has left to the event loop runs in here.
    QCoreApplication::processEvents();
}

// The name is pasted into the SQL as it stands, so a caller can append a WHERE clause to it. The
// count is what the given connection sees: its own uncommitted rows are included, those of another
// connection are not.
qint64 rowCount(SQLiteDatabase* database, const QString& tableName) {
    SQLiteStatementWrapper statement("SELECT COUNT(*) FROM "_L1 + tableName, database);
    statement.nextRow();
    return statement.nextInt64();
}

// The storage is destroyed as soon as it is built, since only the constructor matters. Without an
// exception a plain text comes back, so that the comparison fails with something readable.
QString thrownText(const QString& databaseFilePathName) {
    try {
        const StorageImpl storage(databaseFilePathName, nullptr);
    } catch (const DataLayerException& exception) {
        return exception.toString();
    }
    return u"nothing thrown"_s;
}

} // namespace

class StorageImplTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void refusesWhatItCannotOpen() {
        // The whole text is compared, with the signature and the number behind it, so a change to
        // either in the constructor has to be followed here.
        QCOMPARE(thrownText(QString()),
                 u"DataLayerException at StorageImpl::StorageImpl(const QString &, QObject *):68 - "
                 "The databaseFilePathName is empty."_s);
        // Linux lets nobody create folders under /proc, so this fails even when the tests run as
        // root.
        QCOMPARE(thrownText(u"/proc/none/a.db"_s),
                 u"DataLayerException at StorageImpl::StorageImpl(const QString &, QObject *):82 - "
                 "Cannot create folder: /proc/none"_s);
    }

    void keepsIdsAndItemsAcrossRuns() {
        const QTemporaryDir folder;
        // Neither "some" nor "folder" exists yet, so the storage has to create both.
        const QString path = folder.filePath(u"some/folder/test.db"_s);
        {
            // No turn ends within this block, so the ids handed out reach the file only if closing
            // the storage commits them.
            const StorageImpl storage(path, nullptr);
            QCOMPARE(storage.localDataItemDao()->nextLocalDataItemId(), 1);
            QCOMPARE(storage.localDataItemDao()->nextLocalDataItemId(), 2);
        }
        // SQLite keeps its rollback journal under this name during a transaction. One left behind
        // would mean that the last transaction was not finished.
        QVERIFY(!QFile::exists(path + "-journal"_L1));
        const StorageImpl storage(path, nullptr);
        // The count goes on after 1 and 2 of the first run and does not start again.
        QCOMPARE(storage.localDataItemDao()->nextLocalDataItemId(), 3);
        QCOMPARE(storage.databaseFilePathName(), path);
    }

    void startsOnAFullDiskWithoutTheNewIndexes() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        // This goes to rowCount() as a table name, with the WHERE clause attached.
        const QString newIndexes = u"sqlite_master WHERE type = 'index' AND name LIKE '%_SUMMARY'"_s;
        // Opens the storage, reads once and closes it again, as the temporary dies at the end of
        // the return statement.
        const auto start = [&path] {
            return StorageImpl(path, nullptr).textMessageDao()->textMessageCount();
        };
        start();
        {
            SQLiteDatabase database(path);
            QCOMPARE(rowCount(&database, newIndexes), 3);
            // Leaves a database that lacks the three indexes. VACUUM also gives the freed pages
            // back, as otherwise the indexes could be rebuilt inside the file without it growing.
            database.exec(u"DROP INDEX IDX_USER_PICTURE_SUMMARY; DROP INDEX IDX_ROOM_PICTURE_SUMMARY; "
                          "DROP INDEX IDX_TEXT_MESSAGE_SUMMARY; VACUUM"_s);
        }
        {
            // The limit is the present size, so the file cannot take the pages the indexes need.
            const FileSizeLimit limit(QFileInfo(path).size());
            LogCapture log;
            // Missing indexes must not keep the storage from working: it starts, reads and leaves
            // a single log entry.
            QCOMPARE(start(), 0);
            QCOMPARE(log.take().size(), 1);
        }
        // With the limit gone, an ordinary start makes up for the indexes.
        start();
        SQLiteDatabase database(path);
        QCOMPARE(rowCount(&database, newIndexes), 3);
    }

    void oneTurnIsOneTransaction() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        SQLiteDatabase database(path);
        DaoImplNeeds needs(&database);
        needs.execSqlQuery(u"CREATE TABLE T (A)"_s);
        // A second connection sees only what has been committed, which tells pending rows from
        // stored ones.
        SQLiteDatabase otherConnection(path);

        // Reading alone must not open a transaction.
        needs.number("SELECT 1", 0);
        QVERIFY(!database.isInTransaction());
        needs.exec("INSERT INTO T VALUES (?)", 1);
        needs.exec("INSERT INTO T VALUES (?)", 2);
        // The writing connection already counts both rows, while the other one still counts none
        // until the turn ends.
        QCOMPARE(needs.number("SELECT COUNT(*) FROM T", 0), 2);
        QCOMPARE(rowCount(&otherConnection, u"T"_s), 0);
        endTurn();
        QCOMPARE(rowCount(&otherConnection, u"T"_s), 2);

        needs.exec("INSERT INTO T VALUES (?)", 3);
        // Commits without waiting for the end of the turn. The endTurn() below then finds nothing
        // left to do, and this must not count as a loss.
        needs.forceCommitTransaction();
        QCOMPARE(rowCount(&otherConnection, u"T"_s), 3);
        endTurn();
        QCOMPARE(needs.lostTransactionCount(), 0);
    }

    void fullDiskLosesTheTurnButNoIds() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        SQLiteDatabase database(path);
        DaoImplNeeds needs(&database);
        needs.execSqlQuery(u"CREATE TABLE T (A)"_s);
        QCOMPARE(needs.nextEntityId(EntityType::User), 1);
        // Commits the first id, so that the rollback below has a stored state to fall back to.
        endTurn();

        LogCapture log;
        // These two ids and the row share one open transaction, the one that is about to be lost.
        QCOMPARE(needs.nextEntityId(EntityType::User), 2);
        QCOMPARE(needs.nextEntityId(EntityType::Room), 1);
        needs.exec("INSERT INTO T VALUES (?)", 1);
        // SQLite does not set this limit below the present size, so 1 means that no further page
        // may be added. The blob of 100,000 bytes then cannot fit.
        needs.execSqlQuery(u"PRAGMA max_page_count = 1"_s);
        QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                 needs.exec("INSERT INTO T VALUES (?)", QByteArray(100'000, 'x')));
        QCOMPARE(needs.lostTransactionCount(), 1);
        // The small row inserted before the blob has gone with it.
        QCOMPARE(rowCount(&database, u"T"_s), 0);

        // The next write begins anew, and the ids go on where clients have seen them end.
        QCOMPARE(needs.nextEntityId(EntityType::User), 3);
        endTurn();
        QVERIFY(!database.isInTransaction());
        {
            SQLiteDatabase restarted(path);
            DaoImplNeeds needsAfterRestart(&restarted);
            // Room id 1 was handed out only in the lost transaction, yet 2 follows after a
            // restart. The later write for User must therefore have stored the counter for Room as
            // well.
            QCOMPARE(needsAfterRestart.nextEntityId(EntityType::Room), 2);
        }
        QCOMPARE(needs.lostTransactionCount(), 1);
        QCOMPARE(log.take(), QStringList(u"The database has rolled back the latest changes."_s));
    }

    void itemTooLargeForTheDiskTakesNothingAlong() {
        SQLiteDatabase database(u":memory:"_s);
        DaoImplNeeds needs(&database);
        LocalDataItemDaoImpl items(&needs);
        // With SQLite's usual pages of 4096 bytes, 20 pages hold 81,920 bytes, too few for the
        // item of 200,000.
        needs.execSqlQuery(u"CREATE TABLE T (A); PRAGMA max_page_count = 20"_s);
        needs.exec("INSERT INTO T VALUES (?)", 1);
        QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                 items.insertOrReplaceLocalDataItem(
                                     {1, LocalDataItemDataType::Undefined, QByteArray(200'000, 'x')}));
        // Unlike in fullDiskLosesTheTurnButNoIds(), the row written earlier in the same turn is
        // still there.
        QCOMPARE(rowCount(&database, u"T"_s), 1);
    }

    void failedCommitIsTriedAgain() {
        SQLiteDatabase database(u":memory:"_s);
        DaoImplNeeds needs(&database);
        needs.execSqlQuery(u"PRAGMA foreign_keys = ON; CREATE TABLE P (A INTEGER PRIMARY KEY); "
                           "CREATE TABLE T (A REFERENCES P (A) DEFERRABLE INITIALLY DEFERRED)"_s);
        LogCapture log;
        needs.exec("INSERT INTO T VALUES (?)", 1);
        endTurn();
        QCOMPARE(log.take(),
                 QStringList(u"\"DataLayerException at void SQLiteDatabase::exec(const QString &):74 - "
                             "constraint failed; COMMIT\""_s));
        // SQLite leaves the transaction open when a deferred constraint refuses the COMMIT, so the
        // row is pending and not lost.
        QVERIFY(database.isInTransaction());
        // However many ask, none may tell of a change that can still be lost.
        for (int i = 0; i < 100; ++i)
            QVERIFY_THROWS_EXCEPTION(DataLayerException, needs.commitWhileInDoubt());

        // Supplies the missing parent, after which the same transaction can be committed.
        needs.exec("INSERT INTO P VALUES (?)", 1);
        // Keeps the event loop running until the commit has been tried again and has gone through.
        QTRY_VERIFY(!database.isInTransaction());
        QCOMPARE(rowCount(&database, u"T"_s), 1);
        QCOMPARE(needs.lostTransactionCount(), 0);
    }

    void storesTogetherOrNotAtAll() {
        SQLiteDatabase database(u":memory:"_s);
        DaoImplNeeds needs(&database);
        needs.execSqlQuery(u"CREATE TABLE T (A UNIQUE)"_s);
        const LogCapture log;
        needs.exec("INSERT INTO T VALUES (?)", 1);
        // The inner group repeats the value 2 and breaks the UNIQUE rule. Its failure has to undo
        // the outer insert too, as a nested group is no unit of its own.
        const auto storeTwice = [&] {
            needs.exec("INSERT INTO T VALUES (?)", 2);
            needs.storeTogether([&] { needs.exec("INSERT INTO T VALUES (?)", 2); });
        };
        QVERIFY_THROWS_EXCEPTION(DataLayerException, needs.storeTogether(storeTwice));
        QCOMPARE(needs.lostTransactionCount(), 1); // for the caches
        // Row 1 was written before the group and outlives its failure.
        QCOMPARE(rowCount(&database, u"T"_s), 1);

        // It is committed at its end, and not by halves.
        needs.storeTogether([&] {
            needs.exec("INSERT INTO T VALUES (?)", 3);
            // Within a group the request is answered with false and commits nothing.
            QVERIFY(!needs.commitWhileInDoubt());
        });
        // The group is committed when it ends, without waiting for the turn.
        QVERIFY(!database.isInTransaction());

        // Not the second half either, when the disk has taken the first and nobody within has noticed.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, needs.storeTogether([&] {
            needs.exec("INSERT INTO T VALUES (?)", 4);
            // Ends the transaction without DaoImplNeeds being told, and takes the 4 along. The 5
            // must not be stored alone.
            database.exec(u"ROLLBACK"_s);
            needs.exec("INSERT INTO T VALUES (?)", 5);
        }));
        // The rows 1 and 3 are left.
        QCOMPARE(rowCount(&database, u"T"_s), 2);
    }

    void refusedCommitTakesBackWhatWasStoredTogether() {
        SQLiteDatabase database(u":memory:"_s);
        DaoImplNeeds needs(&database);
        needs.execSqlQuery(u"PRAGMA foreign_keys = ON; CREATE TABLE P (A INTEGER PRIMARY KEY); "
                           "CREATE TABLE T (A REFERENCES P (A) DEFERRABLE INITIALLY DEFERRED)"_s);
        const LogCapture log;
        needs.exec("INSERT INTO P VALUES (?)", 1);
        // Both inserts pass, and only the commit finds that T refers to a missing 3 in P. Here the
        // failure goes to the caller and the group is undone, whereas failedCommitIsTriedAgain()
        // keeps its transaction open.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, needs.storeTogether([&] {
            needs.exec("INSERT INTO P VALUES (?)", 2);
            needs.exec("INSERT INTO T VALUES (?)", 3);
        }));
        QCOMPARE(needs.lostTransactionCount(), 1); // for the caches
        // This commit could not succeed if the bad row 3 were still pending in T.
        needs.storeTogether([&] { needs.exec("INSERT INTO T VALUES (?)", 1); });
        QVERIFY(!database.isInTransaction());
        QCOMPARE(rowCount(&database, u"P"_s), 1);
        QCOMPARE(rowCount(&database, u"T"_s), 1);
    }

    void localDataItems() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        LocalDataItemDao* items = storage.localDataItemDao();
        // The ids go in out of order, so the sorted lists below show that the query orders them.
        for (const qint64 id : {3, 1, 2})
            items->insertOrReplaceLocalDataItem({id, LocalDataItemDataType::Undefined, "x"_ba});
        items->insertOrReplaceLocalDataItem({1, LocalDataItemDataType::Undefined, "y"_ba});

        // Returns a list and not a set, so that order counts. A limit of -1 means no limit, and 0
        // selects nothing.
        const auto ids = [items](int limit) {
            QList<qint64> ids;
            for (const LocalDataItem& item :
                 items->selectLocalDataItemsByDataType(LocalDataItemDataType::Undefined, limit))
                ids.append(item.localDataItemId());
            return ids;
        };
        QCOMPARE(ids(-1), QList<qint64>({1, 2, 3}));
        QCOMPARE(ids(2), QList<qint64>({1, 2}));
        QCOMPARE(ids(0), QList<qint64>());
        QCOMPARE(items->findLocalDataItemByLocalDataItemId(1).data(), "y"_ba);
        QVERIFY(items->findLocalDataItemByLocalDataItemId(9).isNull());

        items->deleteLocalDataItemByLocalDataItemId(2);
        QCOMPARE(ids(-1), QList<qint64>({1, 3}));
        items->deleteLocalDataItemsByDataType(LocalDataItemDataType::Undefined);
        QCOMPARE(ids(-1), QList<qint64>());
    }

    void anyOtherChangeDeletesTheCacheSnapshot() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        LocalDataItemDao* items = storage.localDataItemDao();
        const auto isStored = [items](qint64 id) {
            return !items->findLocalDataItemByLocalDataItemId(id).isNull();
        };
        // The snapshot goes in first, and storing item 2 after it leaves it in place.
        items->insertOrReplaceLocalDataItem({1, LocalDataItemDataType::StorageCache, "a"_ba});
        items->insertOrReplaceLocalDataItem({2, LocalDataItemDataType::Undefined, "b"_ba});
        QVERIFY(isStored(1));
        // Handing out an id changes a stored counter, and that is enough to make the snapshot
        // stale. Item 2 has another type and stays.
        items->nextLocalDataItemId();
        QVERIFY(!isStored(1));
        QVERIFY(isStored(2));

        items->insertOrReplaceLocalDataItem({1, LocalDataItemDataType::StorageCache, "a"_ba});
        // A write through another DAO has the same effect.
        storage.serverPropertyDao()->insertOrReplaceServerProperty(ServerProperty::fromServerId("id"_ba));
        QVERIFY(!isStored(1));
    }

    void serverProperties() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        ServerPropertyDao* properties = storage.serverPropertyDao();
        QVERIFY(properties->findServerPropertyByServerPropertyType(ServerPropertyType::ServerId).isNull());
        properties->insertOrReplaceServerProperty(ServerProperty::fromServerId("old"_ba));
        // There is one row for each property type, so the second value replaces the first.
        properties->insertOrReplaceServerProperty(ServerProperty::fromServerId("new"_ba));
        const ServerProperty found =
            properties->findServerPropertyByServerPropertyType(ServerPropertyType::ServerId);
        QCOMPARE(found.toServerId(), "new"_ba);
    }
};

REGISTER_TEST(StorageImplTest)

#include "StorageImplTest.moc"
