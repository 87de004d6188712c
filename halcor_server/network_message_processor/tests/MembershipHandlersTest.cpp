/*
 * Changes who belongs to a public room and what a member has set for it, by sending requests to
 * the handlers. After a request the stored relation between user and room is read back from the
 * engine, so a response that claims success without a change would be noticed. Ann and bob are
 * added first and in this order, as some expected texts contain their ids. Within a test the
 * requests share state, so each expected value depends on the requests before it.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "permissions/SetPersonalRoomPermissionsRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomsRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomsResponse.h"
#include "user_to_room_relation/RemoveUserFromPublicRoomRequest.h"
#include "user_to_room_relation/SetPublicRoomModeratorRequest.h"
#include "user_to_room_relation/SetRoomArchivedRequest.h"
#include "user_to_room_relation/SetRoomNotificationsMutedRequest.h"
#include "user_to_room_relation/SetRoomPinnedRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class MembershipHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void addsAndRemovesMembers() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        QList<qint64> roomIds;
        // Ann is in all four rooms and bob in none, so she can add him and every room he has later
        // comes from a request.
        for (int i = 0; i < 4; ++i)
            roomIds.append(server.engine.addRoom(RoomType::Public, {ann}));
        // Reads from the engine at the time of the call, and so shows the state after the latest
        // request.
        const auto bobsRooms = [&] {
            return server.engine->userToRoomRelationEngine()->roomIdsByUserId(bob).list();
        };

        const LogCapture log;
        QCOMPARE(
            server.errorOf<AddUserToPublicRoomResponse>(AddUserToPublicRoomRequest(7, bob, roomIds[1]), ann),
            QString());
        QCOMPARE(bobsRooms(), roomIds.mid(1, 1));
        // The first three rooms, among them the one at index 1 that bob is in already. The
        // response names all three nevertheless, so being a member before is no error and isn't
        // left out.
        const FlatSet<qint64> more(roomIds.mid(0, 3));
        QCOMPARE(server.ask<AddUserToPublicRoomsResponse>(AddUserToPublicRoomsRequest(7, bob, more), ann)
                     .userAddedToRoomIds(),
                 more.list());
        QCOMPARE(bobsRooms(), more.list());

        // Called twice with the same room: the first call removes bob, the second finds him gone
        // and reports that.
        const auto remove = [&] {
            return server.errorOf<RemoveUserFromPublicRoomResponse>(
                RemoveUserFromPublicRoomRequest(7, bob, roomIds[0]), ann);
        };
        QCOMPARE(remove(), QString());
        // Of the rooms at 0, 1 and 2 those at 1 and 2 are left. The fourth room was never given to
        // him.
        QCOMPARE(bobsRooms(), roomIds.mid(1, 2));
        QCOMPARE(remove(), u"User already removed from room"_s);
    }

    void changesOneSettingAtATime() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann, bob});
        // Writes the settings as words in a fixed order, whatever the order in which they were
        // set. An empty text means that all of them have their default.
        const auto settings = [&](qint64 userId) {
            const UserToRoomRelation membership =
                server.engine->userToRoomRelationEngine()->findUserToRoomRelationByUserIdAndRoomId(userId,
                                                                                                   roomId);
            const UserToRoomRelationProperties& properties = membership.properties();
            QString text;
            text += properties.isModerator() ? u"moderator "_s : QString();
            text += properties.isArchived() ? u"archived "_s : QString();
            text += properties.isPinned() ? u"pinned "_s : QString();
            text += properties.isNotificationsMuted() ? u"muted "_s : QString();
            text += properties.personalRoomPermissions() == RoomPermissions() ? QString() : u"restricted "_s;
            return text.trimmed();
        };
        // The response type can't be deduced from the request, so an empty std::type_identity
        // carries it. An error takes the place of the settings in the result, which lets one
        // comparison check both.
        const auto bobsSettingsAfter = [&]<class ResponseType>(std::type_identity<ResponseType>,
                                                               const Request& request, qint64 requesterId) {
            const QString error = server.errorOf<ResponseType>(request, requesterId);
            return error.isEmpty() ? settings(bob) : error;
        };
        const auto archive = [&](bool on) {
            return bobsSettingsAfter(std::type_identity<SetRoomArchivedResponse>(),
                                     SetRoomArchivedRequest(7, roomId, on), bob);
        };
        const auto pin = [&](bool on) {
            return bobsSettingsAfter(std::type_identity<SetRoomPinnedResponse>(),
                                     SetRoomPinnedRequest(7, roomId, on), bob);
        };
        // Takes the room as a parameter, unlike archive and pin, so that a room without bob can be
        // tried as well.
        const auto mute = [&](qint64 mutedRoomId) {
            return bobsSettingsAfter(std::type_identity<SetRoomNotificationsMutedResponse>(),
                                     SetRoomNotificationsMutedRequest(7, mutedRoomId, true), bob);
        };
        // Ann sends this one, as a member doesn't appoint himself here. The result still shows
        // bob's settings, whoever is appointed.
        const auto appoint = [&](qint64 userId) {
            return bobsSettingsAfter(std::type_identity<SetPublicRoomModeratorResponse>(),
                                     SetPublicRoomModeratorRequest(7, roomId, userId, true), ann);
        };

        // Pinned and archived exclude each other, and setting either one replaces the other.
        // Switching one off clears both: after pin(true), archive(false) leaves nothing, and so
        // does pin(false) after archive(true). Muting and the moderator's role don't take part in
        // this and add up with it.
        QCOMPARE(pin(true), u"pinned"_s);
        QCOMPARE(archive(true), u"archived"_s);
        QCOMPARE(pin(true), u"pinned"_s);
        QCOMPARE(archive(false), QString());
        QCOMPARE(archive(true), u"archived"_s);
        QCOMPARE(pin(false), QString());
        QCOMPARE(pin(true), u"pinned"_s);
        QCOMPARE(mute(roomId), u"pinned muted"_s);
        QCOMPARE(appoint(bob), u"moderator pinned muted"_s);
        RoomPermissions permissions;
        // A single permission that differs from the default is enough for "restricted" to appear.
        permissions.setState(RoomPermission::CanSendNudge, PermissionState::Denied);
        QCOMPARE(bobsSettingsAfter(std::type_identity<SetPersonalRoomPermissionsResponse>(),
                                   SetPersonalRoomPermissionsRequest(7, bob, roomId, permissions), ann),
                 u"moderator pinned muted restricted"_s);
        // None of the requests above may have touched the other member of the room.
        QCOMPARE(settings(ann), QString());

        // Bob was added second and has id 2, the room is the first with id 1. The error names the
        // pair that was looked up: the sender's id when muting, the appointed user's id when
        // appointing.
        QCOMPARE(mute(99), u"UserToRoomRelation not found by userId=2 and roomId=99."_s);
        QCOMPARE(appoint(98), u"UserToRoomRelation not found by userId=98 and roomId=1."_s);
    }
};

REGISTER_TEST(MembershipHandlersTest)
#include "MembershipHandlersTest.moc"
