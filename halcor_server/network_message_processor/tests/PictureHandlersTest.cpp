/*
 * Sends picture requests to a test server and checks what comes back for user pictures, room
 * pictures and thumbnails. Each test makes its own People, a server with three users and two
 * rooms, and puts pictures straight into the engines or sends them as requests. Mostly ann asks,
 * and since she shares a room with bob but not with carol, the answers show whose pictures count
 * for her. The last test talks through a client session instead, because it needs the order in
 * which several responses arrive.
 */
#include "HandlerFixture.h"
#include "RoomPictureEngine.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserPictureEngine.h"
#include "core/MessageLimits.h"
#include "room_picture/RoomPictureChangedEvent.h"
#include "room_picture/RoomPictureRequest.h"
#include "room_picture/RoomPictureResponse.h"
#include "room_picture/RoomPicturesChecksumRequest.h"
#include "room_picture/RoomPicturesChecksumResponse.h"
#include "room_picture/SetRoomPictureRequest.h"
#include "user_picture/SetUserPictureRequest.h"
#include "user_picture/UserPictureChangedEvent.h"
#include "user_picture/UserPictureRequest.h"
#include "user_picture/UserPictureResponse.h"
#include "user_picture/UserPicturesChecksumRequest.h"
#include "user_picture/UserPicturesChecksumResponse.h"
#include "user_picture/UserThumbnailsRequest.h"
#include "user_picture/UserThumbnailsResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// The smallest bitmap there is.
const QByteArray WhiteDot = QByteArray::fromHex("424d3a000000000000003600000028000000010000000100000001"
                                                "001800000000000400000000000000000000000000000000000000"
                                                "ffffff00");

// Ann and bob share a room; carol has one for herself.
struct People {
    // The server has to come first: the ids below are initialised in the order of declaration, by
    // calls on its engine.
    HandlerFixture server;
    const qint64 ann = server.engine.addUser(u"ann"_s);
    const qint64 bob = server.engine.addUser(u"bob"_s);
    const qint64 carol = server.engine.addUser(u"carol"_s);
    const qint64 sharedRoom = server.engine.addRoom(RoomType::Public, {ann, bob});
    const qint64 carolsRoom = server.engine.addRoom(RoomType::Public, {carol});

    // Sets the time by hand, so that a test knows exactly which time a client must name to be up
    // to date.
    void setUserPicture(qint64 userId, qint64 utcMillis) {
        server.engine->userPictureEngine()->createOrUpdateUserPicture(
            UserPicture(userId, "user"_ba, {}, utcMillis, utcMillis));
    }
    void setRoomPicture(qint64 roomId, qint64 utcMillis) {
        server.engine->roomPictureEngine()->createOrUpdateRoomPicture(
            RoomPicture(roomId, "room"_ba, {}, utcMillis, utcMillis));
    }
};

} // namespace

class PictureHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The client sends the time of the picture it has. The picture is left out if that time equals
    // the stored one, and is sent if it differs in either direction.
    void sendsOnlyPicturesThatTheClientLacks() {
        People people;
        people.setUserPicture(people.bob, 5000);
        people.setRoomPicture(people.sharedRoom, 6000);
        const auto userPicture = [&](qint64 userId, qint64 clientsTime) {
            const auto response = people.server.ask<UserPictureResponse>(
                UserPictureRequest(7, userId, clientsTime), people.ann);
            return std::tuple(response.status(), response.userId(), response.userPicture().imageData());
        };
        const auto roomPicture = [&](qint64 roomId, qint64 clientsTime) {
            const auto response = people.server.ask<RoomPictureResponse>(
                RoomPictureRequest(7, roomId, clientsTime), people.ann);
            return std::tuple(response.status(), response.roomId(), response.roomPicture().imageData());
        };
        using Answer = std::tuple<PictureStatus, qint64, QByteArray>;
        // The client has 4000 and the server 5000, so the picture is sent; with 5000 on both sides
        // the answer is just a status with no image data.
        QVERIFY(userPicture(people.bob, 4000) ==
                Answer(PictureStatus::CreatedOrUpdated, people.bob, "user"_ba));
        QVERIFY(userPicture(people.bob, 5000) == Answer(PictureStatus::StatusNotModified, people.bob, {}));
        QVERIFY(userPicture(people.ann, -1) == Answer(PictureStatus::StatusNotFound, people.ann, {}));
        // A client time of 7000 is later than the stored 6000, and still the picture is sent. A
        // comparison by "older than" would fail here.
        QVERIFY(roomPicture(people.sharedRoom, 7000) ==
                Answer(PictureStatus::CreatedOrUpdated, people.sharedRoom, "room"_ba));
        QVERIFY(roomPicture(people.sharedRoom, 6000) ==
                Answer(PictureStatus::StatusNotModified, people.sharedRoom, {}));
        QVERIFY(roomPicture(people.carolsRoom, -1) ==
                Answer(PictureStatus::StatusNotFound, people.carolsRoom, {}));
    }

    void refusesPicturesThatNoClientCouldRead() {
        People people;
        // The two sizes lie on either side of the limit: exactly MaxFileDataSize bytes are
        // accepted, one byte more is refused.
        const QByteArray largest(MessageLimits::MaxFileDataSize, 'x');
        const QByteArray tooLarge = largest + 'x';
        const auto setUserPicture = [&](const QByteArray& image) {
            return people.server.errorOf<SetUserPictureResponse>(
                SetUserPictureRequest(7, people.bob, image, {}), people.ann);
        };
        const auto setRoomPicture = [&](const QByteArray& image) {
            return people.server.errorOf<SetRoomPictureResponse>(
                SetRoomPictureRequest(7, people.sharedRoom, image, {}), people.ann);
        };
        // The largest picture goes first, so that it is in place when the one that is too large
        // gets refused. An empty error means that the picture was accepted.
        for (const QByteArray& image : {largest, tooLarge}) {
            const QString error = image == largest ? QString() : u"The picture is too large."_s;
            QCOMPARE(setUserPicture(image), error);
            QCOMPARE(setRoomPicture(image), error);
        }
        const auto userPicture = [&] {
            return people.server.ask<UserPictureResponse>(UserPictureRequest(7, people.bob, -1), people.ann);
        };
        const auto roomPicture = [&] {
            return people.server.ask<RoomPictureResponse>(RoomPictureRequest(7, people.sharedRoom, -1),
                                                          people.ann);
        };
        // What is stored must still be the largest picture, which shows that the refused request
        // has not replaced it.
        const UserPicture storedUserPicture = userPicture().userPicture();
        const RoomPicture storedRoomPicture = roomPicture().roomPicture();
        QCOMPARE(storedUserPicture.imageData(), largest);
        QCOMPARE(storedRoomPicture.imageData(), largest);
        // A picture at the limit has to fit into one message together with the other fields, as an
        // event and as a response, compressed or not. Raising MaxFileDataSize without regard to
        // MaxPayloadSize would break this.
        for (const bool isCompressed : {false, true}) {
            for (const QByteArray& message :
                 {UserPictureChangedEvent(storedUserPicture).toByteArray(isCompressed),
                  RoomPictureChangedEvent(storedRoomPicture).toByteArray(isCompressed),
                  userPicture().toByteArray(isCompressed), roomPicture().toByteArray(isCompressed)})
                QVERIFY(message.size() <= MessageLimits::MaxPayloadSize);
        }

        // Those that are stored already.
        people.server.engine->userPictureEngine()->createOrUpdateUserPicture(people.bob, tooLarge, {});
        // Writing through the engine gets around the size check of the requests, which is how a
        // picture that is too large can be stored at all.
        people.server.engine->roomPictureEngine()->createOrUpdateRoomPicture(people.sharedRoom, tooLarge, {});
        // Such a picture is treated as missing: the client is told that there is none and receives
        // a null picture.
        QVERIFY(userPicture().status() == PictureStatus::StatusNotFound &&
                userPicture().userPicture().isNull());
        QVERIFY(roomPicture().status() == PictureStatus::StatusNotFound &&
                roomPicture().roomPicture().isNull());
    }

    void tellsWhetherAnyPictureHasChanged() {
        People people;
        // The order of this list is the order of the flags expected below: users who share a room
        // with ann, all users, rooms.
        const auto checksums = [&] {
            const auto users =
                people.server.ask<UserPicturesChecksumResponse>(UserPicturesChecksumRequest(7), people.ann);
            const auto rooms =
                people.server.ask<RoomPicturesChecksumResponse>(RoomPicturesChecksumRequest(7), people.ann);
            return QList<QByteArray>{users.byMutualRoomsUserPicturesChecksum(),
                                     users.allUserPicturesChecksum(), rooms.roomPicturesChecksum()};
        };
        QList<QByteArray> last = checksums();
        const auto changed = [&] {
            // The new checksums are computed before the old ones are handed over, so each call
            // compares with the call before it, not with the start of the test.
            const QList<QByteArray> previous = std::exchange(last, checksums());
            QList<bool> changes;
            for (qsizetype i = 0; i < last.size(); ++i)
                changes.append(last[i] != previous[i]);
            return changes;
        };
        // Bob shares a room with ann, so both user checksums change. Carol's picture then changes
        // just the one for all users, and the picture of her room none, as ann isn't in it.
        people.setUserPicture(people.bob, 5000);
        QCOMPARE(changed(), QList<bool>({true, true, false}));
        people.setUserPicture(people.carol, 5000);
        QCOMPARE(changed(), QList<bool>({false, true, false}));
        people.setRoomPicture(people.carolsRoom, 5000);
        QCOMPARE(changed(), QList<bool>({false, false, false}));
        people.setRoomPicture(people.sharedRoom, 5000);
        QCOMPARE(changed(), QList<bool>({false, false, true}));
    }

    void givesAThumbnailForEveryUserAskedFor() {
        People people;
        people.server.engine->userPictureEngine()->createOrUpdateUserPicture(people.bob, WhiteDot, {});
        const QMap<qint64, QByteArray> thumbnails =
            people.server
                .ask<UserThumbnailsResponse>(UserThumbnailsRequest(7, {people.ann, people.bob}), people.ann)
                .userThumbnails();
        // QMap gives its keys in ascending order, so the expected list relies on ann having a
        // lower id than bob, who was added after her.
        QCOMPARE(thumbnails.keys(), QList<qint64>({people.ann, people.bob}));
        // Ann has no picture, but she was asked for and so has an entry, with nothing in it.
        QVERIFY(thumbnails.value(people.ann).isEmpty());
        // These bytes begin a JPEG file, so the stored bitmap has been converted and not just
        // passed on.
        QVERIFY(thumbnails.value(people.bob).startsWith("\xff\xd8\xff"));
    }

    // A thumbnail is made when it is first asked for, which takes a while for thousands of them.
    void letsOtherAnswersPassThumbnailsInTheMaking() {
        People people;
        // The padding has to match the new size in the header: 2000 by 2000 pixels at three bytes
        // each make 12,000,000 bytes. A picture this large keeps the server busy long enough for
        // another answer to overtake.
        QByteArray largePicture = WhiteDot + QByteArray(12'000'000, 'x');
        largePicture.replace(18, 8, QByteArray::fromHex("d0070000d0070000")); // width and height
        people.server.engine->userPictureEngine()->createOrUpdateUserPicture(people.bob, largePicture, {});
        ClientFixture client(people.server.get(), people.server.addSession(people.ann));
        // Both requests need the same thumbnail, which hasn't been made yet. The room picture is
        // asked for last and has no such work to wait for.
        for (const qint64 requestId : {1, 2})
            client.send(UserThumbnailsRequest(requestId, {people.bob}));
        client.send(RoomPictureRequest(3, people.sharedRoom, -1));
        QList<qint64> order;
        // Messages that aren't responses are skipped, and the check also makes the cast valid. The
        // loop ends once all three requests have been answered.
        while (order.size() < 3) {
            for (const auto& message : client.takeMessages()) {
                if (message->isResponse())
                    order.append(static_cast<const Response&>(*message).requestId());
            }
        }
        // The third answer comes first, while the two for thumbnails keep the order in which they
        // were asked for.
        QCOMPARE(order, QList<qint64>({3, 1, 2}));
    }
};

REGISTER_TEST(PictureHandlersTest)
#include "PictureHandlersTest.moc"
