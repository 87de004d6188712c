/*
 * Checks how users, their pictures and their session snapshots are stored, using a fresh in-memory
 * StorageImpl in each test. Pictures and snapshots refer to a user, so the user has to be stored
 * first, and a snapshot has to go before its user can be deleted. Several tests provoke the
 * DataLayerException that guards these references.
 */
#include "DataLayerException.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "UserPicture.h"
#include "UserSessionSnapshot.h"
#include "UserSet.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace {

// The nickname is derived from the name, and the two times differ, so columns that were mixed up
// would show in the comparisons.
User makeUser(qint64 userId, const QString& userName, bool isAdmin = false) {
    UserProperties properties;
    properties.setNickname(userName.toUpper());
    return User(userId, userName, u"hash"_s, UserStatus::Suspended, isAdmin, properties, 1000, 2000);
}

UserPicture makePicture(qint64 userId, qint64 lastModifiedUtcMillis) {
    return UserPicture(userId, "png"_ba, UserPictureProperties(), 5, lastModifiedUtcMillis);
}

} // namespace

class UserTablesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void usersComeBackAsStored() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        UserDao* users = storage.userDao();
        users->insertOrReplaceUser(makeUser(7, u"Ada"_s, true));
        users->insertOrReplaceUser(makeUser(3, u"bob"_s));

        const User found = users->findUserByUserName(u"Ada"_s);
        QCOMPARE(found.toString(), makeUser(7, u"Ada"_s, true).toString());
        // Checked one by one, so that the test does not depend on what toString() prints.
        QCOMPARE(found.passwordHash(), u"hash"_s);
        QCOMPARE(found.createdUtcMillis(), 1000);
        QCOMPARE(found.lastModifiedUtcMillis(), 2000);
        // Names are compared with regard to case.
        QVERIFY(users->findUserByUserName(u"ada"_s).isNull());
        QVERIFY(users->findUserByUserId(8).isNull());

        QCOMPARE(users->selectAllUsers().userIds(), FlatSet<qint64>({3, 7}));
        QCOMPARE(users->selectUsersByAdminRole(true).userIds(), FlatSet<qint64>({7}));
        QCOMPARE(users->selectUsersByAdminRole(false).userIds(), FlatSet<qint64>({3}));

        users->deleteUserByUserId(7);
        QVERIFY(users->findUserByUserId(7).isNull());
    }

    void replacingAUser() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        UserDao* users = storage.userDao();
        users->insertOrReplaceUser(makeUser(1, u"ada"_s));
        storage.userPictureDao()->insertOrReplaceUserPicture(makePicture(1, 10));
        // The picture refers to user 1 by now, and replacing that user under the same id must
        // still be accepted.
        users->insertOrReplaceUser(makeUser(1, u"eve"_s));
        QCOMPARE(users->findUserByUserId(1).userName(), u"eve"_s);

        // A name that changes hands removes its former owner, unless that one is still referred to.
        users->insertOrReplaceUser(makeUser(2, u"bob"_s));
        // User 2 loses the name to user 1 and is removed, as nothing refers to it.
        users->insertOrReplaceUser(makeUser(1, u"bob"_s));
        QCOMPARE(users->selectAllUsers().userIds(), FlatSet<qint64>({1}));
        // This time the name belongs to user 1, whose picture still refers to it. The removal is
        // refused, so the whole call fails and user 3 is not stored either.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, users->insertOrReplaceUser(makeUser(3, u"bob"_s)));
        QCOMPARE(users->selectAllUsers().userIds(), FlatSet<qint64>({1}));
    }

    void userPictures() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        UserPictureDao* pictures = storage.userPictureDao();
        // There is no user 1 yet for the picture to refer to.
        QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                 pictures->insertOrReplaceUserPicture(makePicture(1, 10)));

        // Ids without a picture add nothing, so the result is the hash of no bytes, the same as
        // for an empty set.
        const QByteArray checksumOfNone = pictures->usersPicturesChecksumByUsersIds({1, 2});
        QCOMPARE(checksumOfNone, QCryptographicHash::hash(QByteArray(), QCryptographicHash::Sha1));
        QCOMPARE(pictures->usersPicturesChecksumByUsersIds({}), checksumOfNone);

        for (const qint64 userId : {1, 2}) {
            storage.userDao()->insertOrReplaceUser(makeUser(userId, QString::number(userId)));
            // Gives the times 256 and 257, which need more than one byte and so make the byte
            // order visible.
            pictures->insertOrReplaceUserPicture(makePicture(userId, 255 + userId));
        }
        // Each picture adds its user id and the time of its last change, as 8 bytes each with the
        // lowest byte first. 256 becomes 00 01 and 257 becomes 01 01, followed by zeros. User 3
        // does not exist and is skipped.
        QCOMPARE(pictures->usersPicturesChecksumByUsersIds({1, 2, 3}),
                 QCryptographicHash::hash(QByteArray::fromHex("0100000000000000"
                                                              "0001000000000000"
                                                              "0200000000000000"
                                                              "0101000000000000"),
                                          QCryptographicHash::Sha1));
        QCOMPARE(pictures->findUserPictureByUserId(2).imageData(), "png"_ba);
        QCOMPARE(pictures->userPictureLastModifiedUtcMillisByUserId(2), 257);
        QCOMPARE(pictures->userPictureCount(), 2);

        pictures->deleteUserPictureByUserId(2);
        QVERIFY(pictures->findUserPictureByUserId(2).isNull());
        // Without a picture the time is -1, where the search above returns a null object.
        QCOMPARE(pictures->userPictureLastModifiedUtcMillisByUserId(2), -1);
    }

    void userSessionSnapshots() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        UserSessionSnapshotDao* snapshots = storage.userSessionSnapshotDao();
        storage.userDao()->insertOrReplaceUser(makeUser(4, u"ada"_s));
        // The id is made of raw bytes, 0x01 and 0xab, and is not readable text.
        const QByteArray sessionId = QByteArray::fromHex("01ab");
        const UserSessionSnapshot snapshot(sessionId, 4, UserSessionSnapshotProperties(), 99);
        snapshots->insertUserSessionSnapshot(snapshot);
        // A session id can be inserted only once; the second attempt does not replace the first.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, snapshots->insertUserSessionSnapshot(snapshot));
        // The snapshot still refers to user 4, which keeps the user from being deleted.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, storage.userDao()->deleteUserByUserId(4));

        const QList<UserSessionSnapshot> found = snapshots->allUserSessionSnapshots();
        QCOMPARE(found.size(), 1);
        QCOMPARE(found.first().userSessionId(), sessionId);
        QCOMPARE(found.first().userId(), 4);
        QCOMPARE(found.first().lastAccessedByClientUtcMillis(), 99);

        snapshots->deleteUserSessionSnapshotByUserSessionId(sessionId);
        QVERIFY(snapshots->allUserSessionSnapshots().isEmpty());
        // The same call that was refused above passes now that the snapshot is gone.
        storage.userDao()->deleteUserByUserId(4);
    }
};

REGISTER_TEST(UserTablesTest)

#include "UserTablesTest.moc"
