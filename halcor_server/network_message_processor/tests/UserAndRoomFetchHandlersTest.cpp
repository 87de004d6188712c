/*
 * Asks the server for users, rooms and the users-to-rooms chart, and checks that the answers hold
 * no more than the requester may see. A test fills the engine of a HandlerFixture directly, then
 * server.ask passes a request in the name of a given user id and returns the typed response.
 * Password hashes must stay out of fetched and found users alike, and rooms are given only to
 * their members.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserEngine.h"
#include "room/RoomsByRoomIdsRequest.h"
#include "room/RoomsByRoomIdsResponse.h"
#include "user/UsersByUserIdsRequest.h"
#include "user/UsersByUserIdsResponse.h"
#include "user/search/SearchUserRequest.h"
#include "user/search/SearchUserResponse.h"
#include "user_to_room_relation/UsersToRoomsChartRequest.h"
#include "user_to_room_relation/UsersToRoomsChartResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// With a password and a profile.
qint64 addUser(HandlerFixture* server, const QString& userName, const GlobalPermissions& permissions = {}) {
    const qint64 userId = server->engine.addUser(userName);
    UserEngine* userEngine = server->engine->userEngine();
    User user = userEngine->findUserByUserId(userId);
    // The hash is a readable word, so describe shows it at once if a handler lets it through.
    user.setPasswordHash(u"secret"_s);
    UserProperties properties;
    properties.setJobTitle(u"cook"_s);
    properties.setPersonalGlobalPermissions(permissions);
    user.setProperties(properties);
    // The changes were made to a local User and reach the engine only with this call.
    userEngine->updateUser(user);
    return userId;
}

// "name:job title:password hash" of each.
QStringList describe(const QList<User>& users) {
    QStringList texts;
    for (const User& user : users)
        texts.append(user.userName() + u':' + user.properties().jobTitle() + u':' + user.passwordHash());
    return texts;
}

} // namespace

class UserAndRoomFetchHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void hidesSecretsOfUsers() {
        HandlerFixture server;
        // Only bob gets this restriction. Ann keeps the default permissions and so serves as the
        // unrestricted requester.
        GlobalPermissions discreet;
        discreet.setState(GlobalPermission::CanSeeOtherUsersPropertiesPersonalDetails,
                          PermissionState::Denied);
        const qint64 ann = addUser(&server, u"ann"_s);
        const qint64 bob = addUser(&server, u"bobann"_s, discreet);
        // No user has the id 99; it must simply be left out of the answer.
        const auto fetch = [&](qint64 requesterId) {
            return describe(
                server.ask<UsersByUserIdsResponse>(UsersByUserIdsRequest(7, {ann, bob, 99}), requesterId)
                    .users()
                    .list());
        };
        // The phrase has spaces around it and capitals, yet it must find "ann" as well as
        // "bobann", where it stands at the end of the name.
        const auto search = [&](qint64 requesterId) {
            return describe(
                server.ask<SearchUserResponse>(SearchUserRequest(7, u" ANN "_s), requesterId).foundUsers());
        };
        QCOMPARE(fetch(ann), QStringList({u"ann:cook:"_s, u"bobann:cook:"_s}));
        QCOMPARE(search(ann), fetch(ann));
        // Bob may not see the job title of ann, so her text shrinks from "ann:cook:" to "ann::",
        // but his own details stay visible to him.
        QCOMPARE(fetch(bob), QStringList({u"ann::"_s, u"bobann:cook:"_s}));
        QCOMPARE(search(bob), fetch(bob));
    }

    void findsTheTenBestUsers() {
        HandlerFixture server;
        // These twelve also contain the phrase and are added before ann. With her there are 13
        // matches for 10 places, so she comes first only if the exact name outranks the order of
        // creation.
        for (int i = 0; i < 12; ++i)
            server.engine.addUser(u"xann%1"_s.arg(i));
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const auto search = [&](const QString& phrase) {
            return server.ask<SearchUserResponse>(SearchUserRequest(7, phrase), ann).foundUsers();
        };
        QCOMPARE(search(u"ann"_s).size(), 10);
        QCOMPARE(search(u"ann"_s).first().userId(), ann);
        QVERIFY(search(u"  "_s).isEmpty());
    }

    void givesOwnRoomsWithTheirMembers() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 sharedRoom = server.engine.addRoom(RoomType::Public, {ann, bob});
        const qint64 bobsRoom = server.engine.addRoom(RoomType::Public, {bob});
        // Ann belongs to this room too, but does not ask for it, so it must not turn up in the
        // response.
        server.engine.addRoom(RoomType::Public, {ann});
        const auto response =
            server.ask<RoomsByRoomIdsResponse>(RoomsByRoomIdsRequest(7, {sharedRoom, bobsRoom, 99}), ann);
        QCOMPARE(response.rooms().roomIds(), FlatSet<qint64>{sharedRoom});
        QCOMPARE(response.userToRoomRelations().roomIds(), FlatSet<qint64>{sharedRoom});
        // Bob is included although only ann asks: the relations cover all members of the shared
        // room.
        QCOMPARE(response.userToRoomRelations().userIds(), FlatSet<qint64>({ann, bob}));
    }

    void sendsTheChartWhenItHasChanged() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        // Carol shares no room with ann and must therefore be missing from the chart.
        server.engine.addUser(u"carol"_s);
        const auto chartFor = [&](const QByteArray& clientsChecksum) {
            return server.ask<UsersToRoomsChartResponse>(UsersToRoomsChartRequest(7, clientsChecksum), ann)
                .chart();
        };
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann, bob});
        // An empty checksum stands for a client that has no chart yet, so the whole chart is sent.
        const UsersToRoomsChart chart = chartFor(QByteArray());
        QCOMPARE(chart.targetUserId(), ann);
        QCOMPARE(chart.userIdToLastModifiedPairs().keys(), QList<qint64>({ann, bob}));
        QCOMPARE(chart.roomIdToLastModifiedPairs().keys(), QList<qint64>({roomId}));
        // A null chart tells the client that the one it holds is still current.
        QVERIFY(chartFor(chart.checksum()).isNull());
        // The new room changes the chart of ann, so the checksum that matched a moment ago no
        // longer does.
        server.engine.addRoom(RoomType::Public, {ann});
        QVERIFY(!chartFor(chart.checksum()).isNull());
    }
};

REGISTER_TEST(UserAndRoomFetchHandlersTest)
#include "UserAndRoomFetchHandlersTest.moc"
