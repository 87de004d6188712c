/*
 * Builds small trees and files in temporary directories to check the order of a tree walk and the
 * signals of a file watcher. The watcher is first driven by direct calls of service(), so that
 * each change is noticed at a known moment, and at the end by the event loop alone.
 */
#include "FileTreeIterator.h"
#include "FileWatcher.h"
#include "TestRegistry.h"

#include <QDateTime>
#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {

// Creates or empties the file and sets its time explicitly, so that two writes in quick succession
// still differ in a known way.
void touch(const QString& path, qint64 modificationTime = 1) {
    QFile file(path);
    QVERIFY(file.open(QFile::WriteOnly));
    QVERIFY(file.setFileTime(QDateTime::fromSecsSinceEpoch(modificationTime), QFile::FileModificationTime));
}

} // namespace

class FilesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void walksTreesInOrder() {
        const QTemporaryDir root;
        QVERIFY(QDir(root.path()).mkpath(u"a/sub/empty"_s));
        for (const QString& name : {u"a/Y"_s, u"a/x"_s, u"a/sub/z"_s, u"a/.hidden"_s, u"c"_s})
            touch(root.filePath(name));

        // The starting paths keep the order given here, and "b", which does not exist, is passed
        // over. Below them names are sorted without regard to case ("x" before "Y") and ".hidden"
        // is left out.
        FileTreeIterator iterator({root.filePath(u"c"_s), root.filePath(u"b"_s), root.filePath(u"a"_s)});
        for (int round = 0; round < 2; ++round) {
            QStringList paths;
            // An entry with an empty path marks the end of the walk.
            for (QFileInfo entry = iterator.next(); !entry.filePath().isEmpty(); entry = iterator.next())
                paths.append(QDir(root.path()).relativeFilePath(entry.filePath()));
            QCOMPARE(paths, QStringList({u"c"_s, u"a"_s, u"a/sub"_s, u"a/sub/empty"_s, u"a/sub/z"_s, u"a/x"_s,
                                         u"a/Y"_s}));
            iterator.seekToBegin();
        }
    }

    void reportsEachChangeOfAFileOnce() {
        const QTemporaryDir root;
        const QString path = root.filePath(u"file"_s);
        QVERIFY(QDir().mkdir(path)); // a directory is no file
        FileWatcher watcher(path);
        QStringList signalled;
        // The name is captured by value because the returned slot outlives this call.
        const auto record = [&signalled](const QString& name) {
            return [&signalled, name] { signalled.append(name); };
        };
        connect(&watcher, &FileWatcher::fileCreated, this, record(u"created"_s));
        connect(&watcher, &FileWatcher::fileDeleted, this, record(u"deleted"_s));
        connect(&watcher, &FileWatcher::fileTouched, this, record(u"touched"_s));
        connect(&watcher, &FileWatcher::fileEitherCreatedOrDeletedOrTouched, this, record(u"any"_s));
        // The second service() must add nothing, which proves that a change is signalled once. The
        // exchange empties the list for the next step.
        const auto check = [&] {
            watcher.service();
            watcher.service();
            return std::exchange(signalled, {}).join(u' ');
        };

        QCOMPARE(check(), QString());
        QVERIFY(QDir().rmdir(path));
        touch(path, 1000);
        QCOMPARE(check(), u"created any"_s);
        // The new time is older than the last one: a different time counts as a touch, not just a
        // later one.
        touch(path, 999);
        QCOMPARE(check(), u"touched any"_s);
        QVERIFY(QFile::remove(path));
        QCOMPARE(check(), u"deleted any"_s);

        touch(path);
        QTRY_COMPARE(signalled.join(u' '), u"created any"_s); // on its own
    }
};

REGISTER_TEST(FilesTest)

#include "FilesTest.moc"
