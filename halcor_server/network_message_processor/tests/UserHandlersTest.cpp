/*
 * Sends requests that create, change and import users, and then compares what the engine has
 * stored with what was asked for. Small lambdas in the tests wrap server.ask and return either the
 * error text or the stored state, so that one line covers one case. Steps within a test build on
 * each other: a password set in one step is the current password of the next. Refused requests are
 * checked for their error and, in several cases, for having left the stored user as it was.
 */
#include "DirectoryServerOptions.h"
#include "FullDiskFixture.h"
#include "HandlerFixture.h"
#include "RoomType.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "UserEngine.h"
#include "UserPictureEngine.h"
#include "UserSession.h"
#include "UserSet.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "permissions/SetPersonalGlobalPermissionsRequest.h"
#include "user/create/CreateUserRequest.h"
#include "user/create/CreateUserResponse.h"
#include "user/import_users/ImportUsersRequest.h"
#include "user/update/ForceUserToChangeItsPasswordRequest.h"
#include "user/update/ForceUserToChangeItsPasswordResponse.h"
#include "user/update/SetUserAdminRoleRequest.h"
#include "user/update/SetUserNameRequest.h"
#include "user/update/SetUserNameResponse.h"
#include "user/update/SetUserPasswordRequest.h"
#include "user/update/SetUserPasswordResponse.h"
#include "user/update/SetUserProfileFieldsRequest.h"
#include "user/update/SetUserStatusRequest.h"
#include "user_picture/SetUserPictureRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// Reads the user from the engine anew, so a test sees what was stored and not what a response
// claims.
User findUser(const HandlerFixture& server, qint64 userId) {
    return server.engine->userEngine()->findUserByUserId(userId);
}

} // namespace

class UserHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void createsUsers() {
        HandlerFixture server;
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        UserProperties properties;
        properties.setJobTitle(u"cook"_s);
        const auto create = [&](const QString& name, const QString& password) {
            return server.ask<CreateUserResponse>(CreateUserRequest(7, name, password, properties), admin);
        };
        const User user = create(u"Ann"_s, u"first"_s).createdUser();
        QCOMPARE(user.userName(), u"Ann"_s);
        // The request carries the password itself, while the user holds only its hash.
        QCOMPARE(user.passwordHash(), User::passwordHash(u"first"_s));
        QCOMPARE(user.status(), UserStatus::Active);
        QVERIFY(!user.isAdmin());
        QCOMPARE(user.properties(), properties);
        // The response alone would not prove that the user was stored, so the engine is asked as
        // well.
        QCOMPARE(findUser(server, user.userId()).userName(), u"Ann"_s);

        const CreateUserResponse again = create(u"Ann"_s, u"password"_s);
        QCOMPARE(again.error().errorText(), u"The \"Ann\" username is already taken"_s);
        QVERIFY(again.createdUser().isNull());
        // A null password is refused before anything is stored, which the search for "bob" below
        // confirms.
        const CreateUserResponse withoutPassword = create(u"bob"_s, QString());
        QVERIFY(withoutPassword.error().hasError() && withoutPassword.createdUser().isNull());
        QVERIFY(server.engine->userEngine()->findUserByUserName(u"bob"_s).isNull());
    }

    void renamesUsers() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const auto rename = [&](qint64 userId, const QString& name) {
            const auto response = server.ask<SetUserNameResponse>(SetUserNameRequest(7, userId, name), ann);
            // The response has to name the user of the request even when it carries an error;
            // otherwise "wrong id" replaces the error text and the comparison fails.
            return response.userId() == userId ? response.error().errorText() : u"wrong id"_s;
        };
        // The name check makes no exception for the user's own name, so renaming ann to "ann"
        // counts as taken.
        QCOMPARE(rename(ann, u"ann"_s), u"The \"ann\" username is already taken"_s);
        // The fixture creates users with 1000 as the time of their last change. It still stands
        // after the refusal and moves on only with the successful renaming below.
        QCOMPARE(findUser(server, ann).lastModifiedUtcMillis(), 1000);
        QCOMPARE(rename(ann, u"anna"_s), QString());
        QCOMPARE(findUser(server, ann).userName(), u"anna"_s);
        QVERIFY(findUser(server, ann).lastModifiedUtcMillis() > 1000);
        QCOMPARE(rename(99, u"bob"_s), u"User not found by userId=99."_s);
    }

    void changesPasswords() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const auto setPassword = [&](qint64 requesterId, const QString& current, const QString& password) {
            const auto response = server.ask<SetUserPasswordResponse>(
                SetUserPasswordRequest(7, ann, current, password), requesterId);
            return response.userId() == ann ? response.error().errorText() : u"wrong id"_s;
        };
        // Compares the hash together with the flag that forces a change, because the two must
        // change together: a temporary password sets the flag and a password of the user's own
        // choice clears it.
        const auto hasPassword = [&](const QString& password, bool isTemporary) {
            const User user = findUser(server, ann);
            return user.passwordHash() == User::passwordHash(password) &&
                   user.properties().isUserForcedToChangeItsPassword() == isTemporary;
        };
        // The admin gives no current password and still succeeds, whereas ann has to prove hers
        // further down.
        QCOMPARE(setPassword(admin, QString(), u"first"_s), QString());
        QVERIFY(hasPassword(u"first"_s, false));

        const auto forced = server.ask<ForceUserToChangeItsPasswordResponse>(
            ForceUserToChangeItsPasswordRequest(7, ann), admin);
        // Only the response holds this password in readable form; the engine keeps its hash. The
        // steps below need it as the current password of ann.
        const QString& temporary = forced.newTemporaryPassword();
        QCOMPARE(forced.userId(), ann);
        QCOMPARE(temporary.size(), 32);
        QVERIFY(hasPassword(temporary, true));

        // "first" was valid until the reset and has been replaced by the temporary password, so it
        // no longer counts as the current one.
        QCOMPARE(setPassword(ann, u"first"_s, u"second"_s),
                 u"Provided current password and real current password do not match."_s);
        // The current password is right here, but the new one is empty. The refusal must leave
        // both the temporary password and the forced change in place.
        QVERIFY(!setPassword(ann, temporary, QString()).isEmpty());
        QVERIFY(hasPassword(temporary, true));
        QCOMPARE(setPassword(ann, temporary, u"second"_s), QString());
        QVERIFY(hasPassword(u"second"_s, false));
        // Here 99 is the requester and not the user to change, so the lookup that fails is that of
        // the sender.
        QCOMPARE(setPassword(99, u"second"_s, u"third"_s), u"User not found by userId=99."_s);
    }

    void leavesPasswordsToTheDirectoryServer() {
        HandlerFixture server;
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        server.engine->serverPropertyEngine()->setDirectoryServerOptions(
            DirectoryServerOptions(true, HostPort(), false, {}, {}, {}, {}, false, 0, {}));
        // No user 99 exists, yet the error speaks of the Directory Server: that check comes before
        // the lookup of the user. The id is returned all the same.
        const auto refused = server.ask<ForceUserToChangeItsPasswordResponse>(
            ForceUserToChangeItsPasswordRequest(7, 99), admin);
        QCOMPARE(refused.error().errorText(),
                 u"User password reset is not available when using Directory Server"_s);
        QCOMPARE(refused.userId(), 99);
        QVERIFY(refused.newTemporaryPassword().isEmpty());
    }

    void changesTheProfileAndNothingElse() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        UserProperties profile;
        profile.setTitle(u"Dr"_s);
        profile.setFirstName(u"Ann"_s);
        profile.setMiddleName(u"B"_s);
        profile.setLastName(u"C"_s);
        profile.setNickname(u"nick"_s);
        profile.setDateOfBirth(QDate(2000, 1, 2));
        profile.setJobTitle(u"cook"_s);
        profile.setJobDepartment(u"kitchen"_s);
        profile.setJobDescription(u"cooks"_s);
        profile.setPhoneNumbers({u"1"_s, u"2"_s});
        profile.setSocialProfileUrls({u"3"_s, u"4"_s});
        profile.setPostalAddresses({u"5"_s, u"6"_s});
        // The response is ignored, since the test is about what ends up in the engine. The lambda
        // can therefore also be used for a request that may be refused.
        const auto propertiesAfter = [&](const UserProperties& request) {
            server.ask<SetUserProfileFieldsResponse>(SetUserProfileFieldsRequest(7, ann, request), ann);
            return findUser(server, ann).properties();
        };

        // Adds to the permitted profile what users must not set for themselves: permissions, the
        // forced password change and the mark of a Directory Server user. None of the three may
        // show up in the stored properties.
        UserProperties greedy = profile;
        greedy.setEmailAddresses({u"a@b.example"_s, u"c@d.example"_s});
        GlobalPermissions permissions;
        permissions.setState(GlobalPermission::CanCreatePublicRoom, PermissionState::Granted);
        greedy.setPersonalGlobalPermissions(permissions);
        greedy.setUserForcedToChangeItsPassword(true);
        greedy.setUserFromDirectoryServer(true);
        const UserProperties stored = propertiesAfter(greedy);
        UserProperties expected = profile;
        // Of the two addresses sent, only the first is kept.
        expected.setEmailAddresses({u"a@b.example"_s});
        QCOMPARE(stored, expected);
        // A request without addresses clears the stored one. What remains is a list with one empty
        // string, not an empty list.
        QCOMPARE(propertiesAfter(profile).emailAddresses(), QStringList(QString()));

        // At 70'000 characters the description is too long to be stored as it is. The check only
        // demands that the stored text differs, so it holds whether the text is shortened or the
        // old one is kept.
        profile.setJobDescription(QString(70'000, u'x'));
        QVERIFY(propertiesAfter(profile).jobDescription() != profile.jobDescription());
    }

    void changesRightsAndPictures() {
        HandlerFixture server;
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        const qint64 ann = server.engine.addUser(u"ann"_s);
        GlobalPermissions permissions;
        permissions.setState(GlobalPermission::CanCreatePublicRoom, PermissionState::Denied);
        // Three separate requests change the same user. The user is read only after the last one,
        // which shows that no later change undoes an earlier one.
        server.ask<SetUserAdminRoleResponse>(SetUserAdminRoleRequest(7, ann, true), admin);
        server.ask<SetUserStatusResponse>(SetUserStatusRequest(7, ann, UserStatus::Suspended), admin);
        server.ask<SetPersonalGlobalPermissionsResponse>(
            SetPersonalGlobalPermissionsRequest(7, ann, permissions), admin);
        const User user = findUser(server, ann);
        QVERIFY(user.isAdmin());
        QCOMPARE(user.status(), UserStatus::Suspended);
        QCOMPARE(user.properties().personalGlobalPermissions(), permissions);

        // Ann is suspended by now, and a request in her name still reaches her picture.
        const auto pictureAfter = [&](const QByteArray& data) {
            server.ask<SetUserPictureResponse>(SetUserPictureRequest(7, ann, data, {}), ann);
            return server.engine->userPictureEngine()->findUserPictureByUserId(ann).imageData();
        };
        QCOMPARE(pictureAfter("picture"_ba), "picture"_ba);
        // Empty data removes the picture that the line before has stored.
        QCOMPARE(pictureAfter(QByteArray()), QByteArray());
        QCOMPARE(server.errorOf<SetUserPictureResponse>(SetUserPictureRequest(7, 99, "picture"_ba, {}), ann),
                 u"User not found by userId=99."_s);
    }

    void importsUsers() {
        HandlerFixture server;
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        const qint64 publicRoom = server.engine.addRoom(RoomType::Public, {admin});
        const qint64 otherRoom = server.engine.addRoom(RoomType::Public, {admin});
        const qint64 privateRoom = server.engine.addRoom(RoomType::Private, {admin});
        server.settle();
        // A connected client is needed to see what the import sends out. Its messages and the
        // engine's events from the setup are taken away next, so that the checks at the end see
        // the import alone.
        ClientFixture client(server.get(), server.addSession(admin));
        client.takeMessages();
        server.engine.takeEvents();
        const auto entry = [](const QString& name, const QString& password, const FlatSet<qint64>& rooms,
                              const FlatSet<qint64>& moderatedRooms) {
            return UserToImport(name, password, UserStatus::Suspended, true, UserProperties(), rooms,
                                moderatedRooms);
        };

        // Starts only here, so that the list compared below holds nothing from the setup.
        LogCapture log;
        // The first entry mixes good rooms with a private one to moderate and the unknown 98 and
        // 99. The others have a blank name, a name that repeats the first in capitals, and a blank
        // password. Faulty parts are logged and skipped while the rest of the import goes on.
        server.ask<ImportUsersResponse>(
            ImportUsersRequest(7, {entry(u" Ann "_s, u" secret "_s, {publicRoom, otherRoom, 98},
                                         {publicRoom, privateRoom, 99}),
                                   entry(u"  "_s, u"secret"_s, {}, {}), entry(u"ANN"_s, u"secret"_s, {}, {}),
                                   entry(u"bob"_s, u" "_s, {privateRoom}, {})}),
            admin);
        // The complaints about moderated rooms (the private one and 99) come before the one about
        // the plain room 98, so moderated rooms are handled first.
        QCOMPARE(log.take(),
                 QStringList({u"Public room expected"_s, u"No such Room: 99"_s, u"No such Room: 98"_s,
                              u"The userName required"_s, u"The user \"ann\" already exists. Ignored."_s}));

        // " Ann " was trimmed and put in lower case, which is also why "ANN" counted as the same
        // user. The password was trimmed too, but a change of its case would alter the hash.
        const User ann = server.engine->userEngine()->findUserByUserName(u"ann"_s);
        QCOMPARE(ann.passwordHash(), User::passwordHash(u"secret"_s));
        QCOMPARE(ann.status(), UserStatus::Suspended);
        QVERIFY(ann.isAdmin());
        const UserToRoomRelationEngine* memberships = server.engine->userToRoomRelationEngine();
        // The private room is missing: it was refused as a room to moderate, and the entry did not
        // list it among the plain ones.
        QCOMPARE(memberships->roomIdsByUserId(ann.userId()), FlatSet<qint64>({publicRoom, otherRoom}));
        QCOMPARE(memberships->moderatorUserIdsByRoomId(publicRoom), FlatSet<qint64>{ann.userId()});
        QVERIFY(memberships->moderatorUserIdsByRoomId(otherRoom).isEmpty());
        const User bob = server.engine->userEngine()->findUserByUserName(u"bob"_s);
        // A blank password does not keep bob out of the import, but it must not leave him with an
        // empty password either. He gets some other hash.
        QVERIFY(!bob.passwordHash().isEmpty() && bob.passwordHash() != User::passwordHash(QString()));
        // Plain membership of a private room is allowed, unlike the moderation that was refused
        // for ann.
        QCOMPARE(memberships->roomIdsByUserId(bob.userId()), FlatSet<qint64>{privateRoom});

        // The import raises no event for single users or memberships. The client gets one message
        // instead, telling it to fetch its data again.
        QCOMPARE(server.engine.takeEvents(), QStringList());
        QCOMPARE(client.takeMessageNames(), QStringList(u"DataSyncRequiredEvent"_s));
        // Events are held back only during the import, so an ordinary new user must raise one
        // again.
        server.engine.addUser(u"carol"_s);
        QCOMPARE(server.engine.takeEvents().size(), 1);
    }

    void importsAllOrNobody() {
        HandlerFixture server({}, EngineFixture::InFile);
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {admin});
        const ImportUsersRequest request(
            7, {UserToImport(u"ann"_s, {}, UserStatus::Active, false, {}, {roomId}, {})});
        {
            const LogCapture log;
            ClientFixture client(server.get(), server.addSession(admin));
            // Writes to the relation table fail while this object lives, so the import breaks at
            // the membership of ann. The end of the block lifts the failure before the last
            // attempt.
            const FullDiskFixture disk(server.engine, {u"USER_TO_ROOM_RELATION"_s});
            for (int i = 0; i < 2; ++i) { // from the first failure on, changes are committed early
                client.send(request);
                client.takeMessagesUntil(NetworkMessageType::ServerErrorEvent);
            }
        }
        // Had a failed attempt left ann behind, this import would ignore her as an existing user
        // and the room would hold only the admin. Two members prove that she was added together
        // with her membership.
        server.ask<ImportUsersResponse>(request, admin);
        QCOMPARE(server.engine->userEngine()->usersByRoomId(roomId).size(), 2);
    }
};

REGISTER_TEST(UserHandlersTest)
#include "UserHandlersTest.moc"
