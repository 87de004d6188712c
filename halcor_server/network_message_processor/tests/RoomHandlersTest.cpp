/*
 * Checks the handlers that create, clone, change, clear and delete rooms. Requests go through
 * HandlerFixture as Ann, and the outcome is mostly read from the engine behind the server rather
 * than from the response, so that what was stored is tested too. The two helpers read and change
 * one user's membership directly, which prepares states such as pinned or archived without a
 * request. Each test has a fixture of its own, so ids and events don't carry over.
 */
#include "HandlerFixture.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomPicture.h"
#include "RoomPictureEngine.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"
#include "permissions/SetSpecificRoomPermissionsRequest.h"
#include "room/ClearChatHistoryRequest.h"
#include "room/ClonePublicRoomRequest.h"
#include "room/ClonePublicRoomResponse.h"
#include "room/CreatePrivateRoomRequest.h"
#include "room/CreatePrivateRoomResponse.h"
#include "room/CreatePublicRoomRequest.h"
#include "room/CreatePublicRoomResponse.h"
#include "room/DeleteRoomRequest.h"
#include "room/RenamePublicRoomRequest.h"
#include "room/SetAutoAddNewUsersToRoomRequest.h"
#include "room/SetCanUsersSelfAddToRoomRequest.h"
#include "room/SetCanUsersSelfRemoveFromRoomRequest.h"
#include "room_picture/SetRoomPictureRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// Returns the properties by value, so changing the result doesn't change the membership;
// changeMembership is there for that.
UserToRoomRelationProperties membership(const HandlerFixture& server, qint64 userId, qint64 roomId) {
    return server.engine->userToRoomRelationEngine()
        ->findUserToRoomRelationByUserIdAndRoomId(userId, roomId)
        .properties();
}

// Reads the present properties, lets the callback alter them and writes the whole set back, so
// that whatever the callback doesn't touch survives. The user must already be a member of the room
// for there to be something to update.
template <class Change>
void changeMembership(const HandlerFixture& server, qint64 userId, qint64 roomId, Change change) {
    UserToRoomRelationProperties properties = membership(server, userId, roomId);
    change(&properties);
    server.engine->userToRoomRelationEngine()->updateUserToRoomRelation(
        UserToRoomRelation(userId, roomId, properties));
}

} // namespace

class RoomHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void createsAPublicRoom() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        // The blanks and the tab around the name are cut off, which leaves "Hall".
        const auto created =
            server.ask<CreatePublicRoomResponse>(CreatePublicRoomRequest(7, u" \t Hall  "_s), ann);
        const Room room = server.engine->roomEngine()->findRoomByRoomId(created.createdRoomId());
        QCOMPARE(room.roomName(), u"Hall"_s);
        QCOMPARE(room.roomType(), RoomType::Public);
        // Whoever creates the room becomes its moderator, and the only one.
        QCOMPARE(server.engine->userToRoomRelationEngine()->moderatorUserIdsByRoomId(room.roomId()),
                 FlatSet<qint64>{ann});

        // Nothing is left of this name after trimming, so it is refused as empty although it has
        // three characters.
        const auto refused = server.ask<CreatePublicRoomResponse>(CreatePublicRoomRequest(7, u" \t "_s), ann);
        QCOMPARE(refused.error().errorText(), u"Room name is empty."_s);
        // Two million characters are far beyond the limit; the test doesn't pin down where the
        // limit lies.
        const CreatePublicRoomRequest endless(7, QString(2'000'000, u'x'));
        QCOMPARE(server.errorOf<CreatePublicRoomResponse>(endless, ann), u"Room name is too long."_s);
        // A refused request reports -1 instead of a room id, so callers can tell it from a room.
        QCOMPARE(refused.createdRoomId(), -1);
    }

    void clonesARoomWithItsMembers() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 original = server.engine.addRoom(RoomType::Public, {ann, bob}, u"Hall"_s);
        // Gives Bob's membership something personal that the clone can be checked for.
        changeMembership(server, bob, original, [](auto* properties) { properties->setPinned(true); });

        const qint64 clone =
            server.ask<ClonePublicRoomResponse>(ClonePublicRoomRequest(7, original, u" Copy"_s), ann)
                .createdRoomId();
        // Unlike a newly created room, a clone keeps its name as sent, with the leading blank.
        QCOMPARE(server.engine->roomEngine()->findRoomByRoomId(clone).roomName(), u" Copy"_s);
        QCOMPARE(server.engine->userToRoomRelationEngine()->userIdsByRoomId(clone),
                 FlatSet<qint64>({ann, bob}));
        // Ann asked for the clone and moderates it. Pins are copied member by member: Bob's comes
        // along, and Ann, who had none, gets none.
        QVERIFY(membership(server, ann, clone).isModerator() && !membership(server, ann, clone).isPinned());
        QVERIFY(!membership(server, bob, clone).isModerator() && membership(server, bob, clone).isPinned());
        QCOMPARE(server.errorOf<ClonePublicRoomResponse>(ClonePublicRoomRequest(7, 99, u"Copy"_s), ann),
                 u"Room not found by roomId=99."_s);
    }

    void opensAPrivateRoomOnce() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const auto open = [&](qint64 otherUserId) {
            return server.ask<CreatePrivateRoomResponse>(CreatePrivateRoomRequest(7, otherUserId), ann);
        };
        const qint64 roomId = open(bob).createdRoomId();
        // The ids are given in the opposite order here, so this also shows that a private room is
        // found whichever of the two comes first.
        QCOMPARE(server.engine->roomEngine()->findPrivateRoomByUserIds(bob, ann).roomId(), roomId);
        // The room is still in use by Ann, so opening it again is an error and not a second room.
        QCOMPARE(open(bob).error().errorText(), u"UserToRoomRelationState::Abandoned expected"_s);

        // Archiving makes the room one that may be opened again. Muting is added to see that
        // reopening clears it as well.
        changeMembership(server, ann, roomId, [](auto* properties) {
            properties->setArchived(true);
            properties->setNotificationsMuted(true);
        });
        // The old room comes back under its old id, so its history isn't split between two rooms.
        QCOMPARE(open(bob).createdRoomId(), roomId);
        QVERIFY(!membership(server, ann, roomId).isArchived());
        QVERIFY(!membership(server, ann, roomId).isNotificationsMuted());

        const CreatePrivateRoomResponse refused = open(99);
        QCOMPARE(refused.error().errorText(), u"User not found by userId=99."_s);
        QCOMPARE(refused.createdRoomId(), -1);
    }

    void changesSettingsOneByOne() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann}, u"Hall"_s);
        // Throws away the events of the setup, so that the counts below cover only the changes
        // made by requests.
        server.engine.takeEvents();
        // Sends a setting and returns the room as stored afterwards, or a null room if there was
        // an error. The response type can't be deduced from the request, so an empty
        // std::type_identity passes it as an ordinary argument.
        const auto roomAfter = [&]<class ResponseType>(const Request& request,
                                                       std::type_identity<ResponseType>) {
            const QString error = server.errorOf<ResponseType>(request, ann);
            return error.isEmpty() ? server.engine->roomEngine()->findRoomByRoomId(roomId) : Room();
        };

        using RenameResponse = std::type_identity<RenamePublicRoomResponse>;
        const Room renamed = roomAfter(RenamePublicRoomRequest(7, roomId, u" Cellar "_s), RenameResponse());
        QCOMPARE(renamed.roomName(), u" Cellar "_s);
        // The comparison is strict: a rename that left the time of the last change equal to that
        // of the creation would fail here.
        QVERIFY(renamed.lastModifiedUtcMillis() > renamed.createdUtcMillis());
        QCOMPARE(server.errorOf<RenamePublicRoomResponse>(
                     RenamePublicRoomRequest(7, roomId, QString(2'000'000, u'x')), ann),
                 u"Room name is too long."_s);
        // The null room comes from the error for the unknown id 99; the existing room keeps its
        // name.
        QVERIFY(roomAfter(RenamePublicRoomRequest(7, 99, u"Cellar"_s), RenameResponse()).isNull());

        RoomPermissions permissions;
        permissions.setState(RoomPermission::CanSendNudge, PermissionState::Denied);
        const Room restricted = roomAfter(SetSpecificRoomPermissionsRequest(7, roomId, permissions),
                                          std::type_identity<SetSpecificRoomPermissionsResponse>());
        QCOMPARE(restricted.properties().specificRoomPermissions(), permissions);

        const auto flags = [](const Room& room) {
            const RoomProperties& properties = room.properties();
            return QList<bool>{properties.autoAddNewUsersToThisRoom(), properties.canUserSelfAddToThisRoom(),
                               properties.canUserSelfRemoveFromThisRoom()};
        };
        // These are the defaults of a new room, untouched by renaming and permissions. Each
        // request below sets the opposite of its default, so the first round is a real change for
        // all three.
        QCOMPARE(flags(restricted), QList<bool>({false, false, true}));
        // One event for the successful rename and one for the permissions. The two refused renames
        // cause none.
        QCOMPARE(server.engine.takeEvents().size(), 2);
        // The second round repeats the same values. The requests still succeed, but since nothing
        // changes there are no events: three in the first round, none in the second.
        for (int i = 0; i < 2; ++i) {
            QCOMPARE(flags(roomAfter(SetAutoAddNewUsersToRoomRequest(7, roomId, true),
                                     std::type_identity<SetAutoAddNewUsersToRoomResponse>()))[0],
                     true);
            QCOMPARE(flags(roomAfter(SetCanUsersSelfAddToRoomRequest(7, roomId, true),
                                     std::type_identity<SetCanUsersSelfAddToRoomResponse>()))[1],
                     true);
            QCOMPARE(flags(roomAfter(SetCanUsersSelfRemoveFromRoomRequest(7, roomId, false),
                                     std::type_identity<SetCanUsersSelfRemoveFromRoomResponse>()))[2],
                     false);
            QCOMPARE(server.engine.takeEvents().size(), i == 0 ? 3 : 0);
        }
    }

    void clearsTheHistoryAfterTheResponse() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann});
        server.engine.addTextMessage(ann, roomId, 0, 1000);
        const qint64 later = server.engine.addTextMessage(ann, roomId, 0, 3000);
        const TextMessageEngine* textMessageEngine = server.engine->textMessageEngine();
        // The range from 0 to 2000 covers the message at 1000 and spares the one at 3000.
        server.ask<ClearChatHistoryResponse>(ClearChatHistoryRequest(7, roomId, -1, TimeRange(0, 2000)), ann);
        // This must come straight after the response: both messages still exist because the
        // clearing starts only later. QTRY_COMPARE then runs the event loop until one is left.
        QCOMPARE(textMessageEngine->textMessageCount(), 2);
        QTRY_COMPARE(textMessageEngine->textMessageCount(), 1);
        QVERIFY(!textMessageEngine->findTextMessageByTextMessageId(later).isNull());
    }

    void setsPicturesAndDeletesRooms() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann});
        const auto pictureAfter = [&](const QByteArray& data) {
            server.ask<SetRoomPictureResponse>(SetRoomPictureRequest(7, roomId, data, {}), ann);
            return server.engine->roomPictureEngine()->findRoomPictureByRoomId(roomId);
        };
        QCOMPARE(pictureAfter("picture"_ba).imageData(), "picture"_ba);
        // Empty image data removes the picture rather than storing an empty one.
        QVERIFY(pictureAfter(QByteArray()).isNull());

        QCOMPARE(server.errorOf<DeleteRoomResponse>(DeleteRoomRequest(7, roomId), ann), QString());
        QVERIFY(server.engine->roomEngine()->findRoomByRoomId(roomId).isNull());
        // The first room of a fresh fixture has the id 1, hence the fixed text. Deleting twice is
        // an error, not a silent success.
        QCOMPARE(server.errorOf<DeleteRoomResponse>(DeleteRoomRequest(7, roomId), ann),
                 u"Room not found by roomId=1."_s);
    }
};

REGISTER_TEST(RoomHandlersTest)
#include "RoomHandlersTest.moc"
