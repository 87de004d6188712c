/*
 * Checks how user and room pictures are stored and how thumbnails of user pictures are made.
 * Pictures go in through the engines, and thumbnails come back through a callback, either within
 * the call or later from the event loop. The tests therefore tell an answer that has not come yet
 * from an empty one, which means that there is no usable picture.
 */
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
        const auto setPicture = [&](const QByteArray& imageData) {
            engine->userPictureEngine()->createOrUpdateUserPicture(ann, imageData, UserPictureProperties());
        };
        // The callback writes through the pointer, so the byte array must live until the answer
        // has come.
        const auto ask = [&](qint64 userId, QByteArray* thumbnail) {
            engine->userPictureEngine()->findUserThumbnailByUserId(
                userId, [thumbnail](const QByteArray& received) { *thumbnail = received; });
        };
        // The text "none" marks an answer that is still missing, since an empty array is a real
        // answer. On a timeout "none" is returned and the comparison fails.
        const auto thumbnail = [&] {
            QByteArray thumbnail = "none"_ba;
            ask(ann, &thumbnail);
            return QTest::qWaitFor([&] { return thumbnail != "none"; }) ? thumbnail : "none"_ba;
        };
        QCOMPARE(thumbnail(), QByteArray());

        setPicture(png(300, 100, Qt::red));
        const QImage red = QImage::fromData(thumbnail(), "JPEG");
        // Row 1 is red, so the picture fills the square. Fitted in whole, 300x100 would become
        // about 64x21 and leave bars above and below. The limits 240 and 15 leave room for JPEG
        // losses.
        QCOMPARE(red.size(), QSize(64, 64));
        QVERIFY(red.pixelColor(32, 1).red() > 240);
        QVERIFY(red.pixelColor(32, 1).green() < 15);

        // The last picture counts, also when the thumbnail of another is still being made.
        const QByteArray largePicture = png(3000, 3000, Qt::green);
        setPicture(largePicture);
        // Its content is not compared. It gives the callback for the replaced picture a place to
        // write to until the test ends.
        QByteArray old;
        ask(ann, &old);
        setPicture(png(10, 10, Qt::blue));
        QVERIFY(QImage::fromData(thumbnail()).pixelColor(32, 32).blue() > 240);
        // Bytes that are no image give an empty thumbnail, and the blue one from before must not
        // be returned.
        setPicture("no picture"_ba);
        QCOMPARE(thumbnail(), QByteArray());
        setPicture(png(10, 10, Qt::blue));
        engine->userPictureEngine()->deleteUserPictureByUserId(ann);
        QCOMPARE(thumbnail(), QByteArray());

        // What is known or can't be comes at once, also while another thumbnail is being made.
        const qint64 ben = engine.addUser(u"ben"_s);
        engine->userPictureEngine()->createOrUpdateUserPicture(ben, largePicture, {});
        QByteArray bensThumbnail;
        ask(ben, &bensThumbnail);
        // The picture of ann was deleted above and there is no user 99. The comparison follows
        // without running the event loop, so a late answer would leave "none" and fail.
        for (const qint64 userId : {ann, qint64(99)}) {
            QByteArray received = "none"_ba;
            ask(userId, &received);
            QCOMPARE(received, QByteArray());
        }
        QVERIFY(QTest::qWaitFor([&] { return !bensThumbnail.isEmpty(); }));
    }

    void replacingKeepsTheTimeOfTheFirstPicture() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        engine->userPictureEngine()->createOrUpdateUserPicture(
            UserPicture(ann, "1"_ba, UserPictureProperties(), 5, 6));
        engine->roomPictureEngine()->createOrUpdateRoomPicture(
            RoomPicture(room, "1"_ba, RoomPictureProperties(), 5, 6));
        // This overload takes no times: the creation time 5 is kept from the stored picture, while
        // the modification time is set anew and so exceeds 6.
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
        // Each engine logs its refusal and then stores and announces nothing.
        QCOMPARE(log.take(),
                 QStringList({u"\"User not found by userId=9.\""_s, u"\"Room not found by roomId=9.\""_s}));
        QVERIFY(engine.takeEvents().isEmpty());
        QCOMPARE(engine->userPictureEngine()->userPictureCount(), 0);
        QCOMPARE(engine->roomPictureEngine()->roomPictureCount(), 0);
    }

private:
    // PNG keeps colours exactly, so any deviation in a thumbnail comes from the engine.
    // QImage::save opens the buffer itself.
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
