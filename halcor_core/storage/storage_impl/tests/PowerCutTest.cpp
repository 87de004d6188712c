/*
 * Simulates a power cut that brings deleted files back, and checks that committed data is still
 * there. While a ForgetfulFileSystem exists, it is SQLite's default file system and skips
 * deletions that do not ask for the folder to be synced. If a rollback journal stayed behind that
 * way, the second StorageImpl would undo the first one's commit and hand out the id 1 again
 * instead of 2.
 */
#include "LocalDataItemDao.h"
#include "StorageImpl.h"
#include "TestRegistry.h"

#include <QTemporaryDir>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

namespace {

// What it deletes is there again after the cut, unless the folder was synced.
class ForgetfulFileSystem {
public:
    ForgetfulFileSystem() {
        m_vfs.zName = "forgetful";
        m_vfs.xDelete = [](sqlite3_vfs* vfs, const char* path, int syncDir) {
            return syncDir != 0 ? usualVfs()->xDelete(vfs, path, syncDir) : SQLITE_OK;
        };
        sqlite3_vfs_register(&m_vfs, 1);
    }
    ~ForgetfulFileSystem() {
        sqlite3_vfs_unregister(&m_vfs);
        sqlite3_vfs_register(usualVfs(), 1);
    }

private:
    static sqlite3_vfs* usualVfs() { return sqlite3_vfs_find("unix"); }

    sqlite3_vfs m_vfs = *usualVfs();
};

} // namespace

class PowerCutTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void undoesNoCommit() {
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        StorageImpl(path, nullptr);
        const ForgetfulFileSystem fileSystem;
        for (const qint64 id : {1, 2}) {
            const StorageImpl storage(path, nullptr);
            QCOMPARE(storage.localDataItemDao()->nextLocalDataItemId(), id);
        }
    }
};

REGISTER_TEST(PowerCutTest)

#include "PowerCutTest.moc"
