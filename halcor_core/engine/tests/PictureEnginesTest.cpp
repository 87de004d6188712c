#include "EngineFixture.h"
#include "LogCapture.h"
#include "RoomPicture.h"
#include "RoomPictureEngine.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"

#include <QBuffer>
#include <QImage>

using namespace Qt::StringLiterals;

class PictureEnginesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void thumbnailsFollowThePicture() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        UserPictureEngine* pictures = engine->userPictureEngine();
        QVERIFY(pictures->findUserThumbnailByUserId(ann).isEmpty());

        pictures->createOrUpdateUserPicture(ann, png(300, 100, Qt::red), UserPictureProperties());
        const QByteArray bytes = pictures->findUserThumbnailByUserId(ann);
        const QImage red = QImage::fromData(bytes, "JPEG");
        QCOMPARE(red.size(), QSize(64, 64));
        QVERIFY(red.pixelColor(32, 1).red() > 240);
        QVERIFY(red.pixelColor(32, 1).green() < 15);

        pictures->createOrUpdateUserPicture(ann, png(10, 10, Qt::blue), UserPictureProperties());
        QVERIFY(QImage::fromData(pictures->findUserThumbnailByUserId(ann)).pixelColor(32, 32).blue() > 240);
        pictures->createOrUpdateUserPicture(ann, "no picture"_ba, UserPictureProperties());
        QVERIFY(pictures->findUserThumbnailByUserId(ann).isEmpty());
        pictures->createOrUpdateUserPicture(ann, png(10, 10, Qt::blue), UserPictureProperties());
        pictures->deleteUserPictureByUserId(ann);
        QVERIFY(pictures->findUserThumbnailByUserId(ann).isEmpty());
    }

    void replacingKeepsTheTimeOfTheFirstPicture() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        engine->userPictureEngine()->createOrUpdateUserPicture(
            UserPicture(ann, "1"_ba, UserPictureProperties(), 5, 6));
        engine->roomPictureEngine()->createOrUpdateRoomPicture(
            RoomPicture(room, "1"_ba, RoomPictureProperties(), 5, 6));
        engine->userPictureEngine()->createOrUpdateUserPicture(ann, "2"_ba, UserPictureProperties());
        engine->roomPictureEngine()->createOrUpdateRoomPicture(room, "2"_ba, RoomPictureProperties());

        const UserPicture userPicture = engine->userPictureEngine()->findUserPictureByUserId(ann);
        const RoomPicture roomPicture = engine->roomPictureEngine()->findRoomPictureByRoomId(room);
        QCOMPARE(userPicture.imageData(), "2"_ba);
        QCOMPARE(roomPicture.imageData(), "2"_ba);
        QCOMPARE(userPicture.createdUtcMillis(), 5);
        QCOMPARE(roomPicture.createdUtcMillis(), 5);
        QVERIFY(userPicture.lastModifiedUtcMillis() > 6);
        QVERIFY(roomPicture.lastModifiedUtcMillis() > 6);
    }

    void onlyUsersAndRoomsThatExistHavePictures() {
        EngineFixture engine;
        LogCapture log;
        engine->userPictureEngine()->createOrUpdateUserPicture(9, "1"_ba, UserPictureProperties());
        engine->roomPictureEngine()->createOrUpdateRoomPicture(9, "1"_ba, RoomPictureProperties());
        QCOMPARE(log.take(),
                 QStringList({u"\"User not found by userId=9.\""_s, u"\"Room not found by roomId=9.\""_s}));
        QVERIFY(engine.takeEvents().isEmpty());
        QCOMPARE(engine->userPictureEngine()->userPictureCount(), 0);
        QCOMPARE(engine->roomPictureEngine()->roomPictureCount(), 0);
    }

private:
    static QByteArray png(int width, int height, Qt::GlobalColor colour) {
        QImage image(width, height, QImage::Format_RGB32);
        image.fill(colour);
        QBuffer buffer;
        image.save(&buffer, "PNG");
        return buffer.data();
    }
};

REGISTER_TEST(PictureEnginesTest)
#include "PictureEnginesTest.moc"
