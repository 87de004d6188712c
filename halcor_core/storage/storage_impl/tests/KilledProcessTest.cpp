/*
 * Checks that a SQLite storage survives the sudden end of its process. A forked child stores a
 * user, a room and their relation turn by turn and reports the number of each finished turn
 * through a pipe. The parent kills it after at least 20 turns, then opens the same file and
 * compares what is stored with the last report.
 */
#include "RoomSet.h"
#include "SQLiteDatabase.h"
#include "SQLiteStatementWrapper.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "UserSet.h"
#include "UserToRoomRelationSet.h"

#include <QTemporaryDir>

#include <csignal>

#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

// Each turn stores a user, a room and the membership, and reports when it is over.
[[noreturn]] void writeUntilKilled(const QString& databaseFilePathName, int reportTo) {
    const StorageImpl storage(databaseFilePathName, nullptr);
    for (qint64 id = 1;; ++id) {
        storage.userDao()->insertOrReplaceUser(
            User(id, QString::number(id), u""_s, UserStatus::Active, false, UserProperties(), 1, 1));
        storage.roomDao()->insertOrReplaceRoom(Room(id, RoomType::Public, u""_s, RoomProperties(), 1, 1));
        storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({id, id, {}});
        QCoreApplication::processEvents();
        // Comes after processEvents(), because the parent takes a reported id as committed.
        if (write(reportTo, &id, sizeof(id)) != sizeof(id))
            _exit(1);
    }
}

} // namespace

class KilledProcessTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void nothingCommittedIsLostAndNoTurnIsHalfStored() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        int reports[2];
        QCOMPARE(pipe(reports), 0);
        const pid_t writer = fork();
        QVERIFY(writer >= 0);
        if (writer == 0)
            writeUntilKilled(path, reports[1]);
        // The parent must give up its own writing end: while that is open, read() would wait for
        // more instead of returning 0 after the child's death.
        close(reports[1]);

        qint64 lastCommitted = 0;
        while (lastCommitted < 20 && read(reports[0], &lastCommitted, sizeof(qint64)) > 0) {
        }
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        // Fetches the reports that were still in the pipe at the kill, so that lastCommitted is
        // the last one sent.
        while (read(reports[0], &lastCommitted, sizeof(qint64)) > 0) {
        }
        close(reports[0]);
        QVERIFY(lastCommitted >= 20);

        {
            SQLiteDatabase database(path);
            SQLiteStatementWrapper check(u"PRAGMA integrity_check"_s, &database);
            QVERIFY(check.nextRow());
            QCOMPARE(check.nextString(), u"ok"_s);
        }
        const StorageImpl storage(path, nullptr);
        const FlatSet<qint64> userIds = storage.userDao()->selectAllUsers().userIds();
        // There may be one more than reported, if the kill fell between the commit and the report.
        QVERIFY(userIds.size() >= lastCommitted);
        QCOMPARE(storage.roomDao()->selectAllRooms().roomIds(), userIds);
        QCOMPARE(storage.userToRoomRelationDao()->selectAllUserToRoomRelations().userIds(), userIds);
    }
};

REGISTER_TEST(KilledProcessTest)

#include "KilledProcessTest.moc"
