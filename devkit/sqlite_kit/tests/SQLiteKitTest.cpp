/*
 * Tests the database, the statement and its wrapper against real SQLite, mostly in a database in
 * memory that each test makes for itself. They cover the round trip of values, nulls, the texts of
 * exceptions, the reuse of a borrowed statement, a full database and the permissions of a new
 * file. Failures are compared as text through thrownText().
 */
#include "DataLayerException.h"
#include "SQLiteDatabase.h"
#include "SQLiteStatementWrapper.h"
#include "TestRegistry.h"

#include <QFile>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {

// Gives the exception as text, and a fixed text when none comes, so a missing exception shows up
// in QCOMPARE like a wrong one. Other types of exception pass through.
template <class Action>
QString thrownText(Action action) {
    try {
        action();
    } catch (const DataLayerException& exception) {
        return exception.toString();
    }
    return u"nothing thrown"_s;
}

} // namespace

class SQLiteKitTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void valuesComeBackAsStored() {
        SQLiteDatabase database(u":memory:"_s);
        database.exec(u"CREATE TABLE T (A, B, C, D, E)"_s);
        {
            SQLiteStatementWrapper insert(u"INSERT INTO T VALUES (?, ?, ?, ?, ?)"_s, &database);
            insert.bind(true);
            insert.bind(qint32(-7));
            // More than 32 bits can hold, so a value cut to qint32 on its way would show.
            insert.bind(Q_INT64_C(5'000'000'000));
            insert.bind(u"grüß 😀"_s);
            // The zero byte in the middle shows that sizes are used and not terminators.
            insert.bind("a\0b"_ba);
            insert.exec();
        }
        // The second half gives the columns backwards: the blob is read as text first, then the
        // text as bytes.
        SQLiteStatementWrapper select(u"SELECT * FROM T UNION ALL SELECT E, D, C, B, A FROM T"_s, &database);
        QVERIFY(select.nextRow());
        QCOMPARE(select.nextBool(), true);
        QCOMPARE(select.nextInt32(), -7);
        QCOMPARE(select.nextInt64(), Q_INT64_C(5'000'000'000));
        QCOMPARE(select.nextString(), u"grüß 😀"_s);
        QCOMPARE(select.nextByteArray(), "a\0b"_ba);

        // Each row is read from its first column; texts and bytes can be read as one another.
        QVERIFY(select.nextRow());
        QCOMPARE(select.nextString(), u"a\0b"_s);
        QCOMPARE(select.nextByteArray(), u"grüß 😀"_s.toUtf8());
        QVERIFY(!select.nextRow());
    }

    void nothingIsEverStoredAsNull() {
        SQLiteDatabase database(u":memory:"_s);
        // Each numbered parameter stands in two places, so two binds fill four columns. typeof()
        // tells what SQLite really holds, which reading cannot, since NULL and empty values both
        // come back as null.
        SQLiteStatementWrapper select(u"SELECT typeof(?1), typeof(?2), ?1, ?2, NULL, NULL, NULL"_s,
                                      &database);
        select.bind(QString());
        select.bind(QByteArray());
        QVERIFY(select.nextRow());
        QCOMPARE(select.nextString(), u"text"_s);
        QCOMPARE(select.nextString(), u"blob"_s);
        // These two columns are the bound empty values; the three after them are real NULLs.
        QVERIFY(select.nextString().isNull());
        QVERIFY(select.nextByteArray().isNull());
        QVERIFY(select.nextString().isNull());
        QVERIFY(select.nextByteArray().isNull());
        QCOMPARE(select.nextInt64(), 0);
    }

    void failuresNameTheirPlaceAndReason() {
        SQLiteDatabase database(u":memory:"_s);
        // The expected texts repeat the location strings in the sources, with their numbers, so
        // both must be changed together.
        QCOMPARE(thrownText([] { SQLiteDatabase(u"/no/such/folder/a.db"_s); }),
                 u"DataLayerException at SQLiteDatabase::SQLiteDatabase(const QString &):35 - "
                 "unable to open database file; /no/such/folder/a.db"_s);
        QCOMPARE(thrownText([&] { database.exec(u"NONSENSE"_s); }),
                 u"DataLayerException at void SQLiteDatabase::exec(const QString &):74 - "
                 "SQL logic error; NONSENSE"_s);
        QCOMPARE(thrownText([&] { SQLiteStatement(u""_s, &database); }),
                 u"DataLayerException at sqlite3_stmt *SQLiteDatabase::prepareStmt(const QString &):102 - "
                 "sqlStatement == nullptr; "_s);
        // The row of the SELECT is not an error code, so nothing follows the dash.
        QCOMPARE(thrownText([&] { SQLiteStatement(u"SELECT 1"_s, &database).exec(); }),
                 u"DataLayerException at void SQLiteStatement::exec():37 - "_s);
        // The statement has no parameter, so even index 1 is out of range.
        QCOMPARE(thrownText([&] { SQLiteStatement(u"SELECT 1"_s, &database).bind(1, u"x"_s); }),
                 u"DataLayerException at void SQLiteStatement::bind(int, const QString &):98 - "
                 "column index out of range"_s);
    }

    void borrowedStatementSurvivesItsFailure() {
        SQLiteDatabase database(u":memory:"_s);
        database.exec(u"CREATE TABLE T (A INTEGER PRIMARY KEY)"_s);
        SQLiteStatement insert(u"INSERT INTO T VALUES (?)"_s, &database);
        // Each call borrows the same statement. The wrapper's destructor resets it, also while an
        // exception leaves the lambda.
        const auto insertValue = [&](qint64 value) {
            SQLiteStatementWrapper wrapper(&insert);
            wrapper.bind(value);
            wrapper.exec();
        };
        insertValue(1);
        QCOMPARE(thrownText([&] { insertValue(1); }),
                 u"DataLayerException at void SQLiteStatement::exec():37 - constraint failed"_s);
        // Works only because the failed run was reset: SQLite refuses to bind to a statement that
        // is still in a run.
        insertValue(2);

        SQLiteStatementWrapper count(u"SELECT COUNT(*) FROM T"_s, &database);
        QVERIFY(count.nextRow());
        // The rows are 1 and 2; the second 1 was refused.
        QCOMPARE(count.nextInt64(), 2);
    }

    void aFullDiskTakesTheWholeTransactionBack() {
        SQLiteDatabase database(u":memory:"_s);
        // With pages of 4096 bytes, 20 pages are 81,920 bytes, far too few for the 1000 blobs of
        // 1000 bytes below. BEGIN leaves the transaction open for them.
        database.exec(u"CREATE TABLE T (A UNIQUE); PRAGMA max_page_count = 20; BEGIN"_s);
        SQLiteStatement(u"INSERT INTO T VALUES (1)"_s, &database).exec();
        SQLiteStatement many(u"WITH RECURSIVE N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N LIMIT 1000) "
                             "INSERT INTO T SELECT randomblob(1000) FROM N"_s,
                             &database);
        QCOMPARE(thrownText([&] { many.exec(); }),
                 u"DataLayerException at void SQLiteStatement::exec():37 - database or disk is full"_s);
        // exec() has rolled back, so the row inserted before is gone as well and a COMMIT would
        // find no transaction.
        QVERIFY(!database.isInTransaction());
    }

    void onlyTheOwnerReadsANewFile() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"new.db"_s);
        // The temporary object closes the database at the end of this line, before the permissions
        // are read.
        SQLiteDatabase(path).exec(u"CREATE TABLE T (A)"_s);
        const auto others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
        // Only the bits of the group and others are compared, because permissions() reports those
        // of the owner too.
        QCOMPARE(QFile::permissions(path) & others, QFile::Permissions());

        // A file that exists keeps what its owner has chosen.
        QVERIFY(QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ReadGroup));
        // Opening the file again must not narrow its permissions.
        SQLiteDatabase(path).exec(u"INSERT INTO T VALUES (1)"_s);
        QVERIFY(QFile::permissions(path) & QFile::ReadGroup);
    }
};

REGISTER_TEST(SQLiteKitTest)

#include "SQLiteKitTest.moc"
