/*
 * Drives the server's handlers for presence, device tokens and the ending of sessions. Each test
 * builds its own HandlerFixture, so user ids and sessions start afresh, then sends requests in the
 * name of a chosen user and compares the responses or the session pool. Where sessions end, the
 * order matters: the tests let the event loop run before they count, except where a restart is
 * meant to come first.
 */
#include "HandlerFixture.h"
#include "PresenceStatusManager.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "UserSessionInfo.h"
#include "UserSessionPool.h"
#include "handshake_login_logout/LogoutRequest.h"
#include "presence_status/PresenceStatusesRequest.h"
#include "presence_status/PresenceStatusesResponse.h"
#include "presence_status/SetPresenceStatusRequest.h"
#include "push_notifications/SetClientDeviceTokenRequest.h"
#include "user_session/DeleteUserSessionRequest.h"
#include "user_session/UserSessionInfosRequest.h"
#include "user_session/UserSessionInfosResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class PresenceAndSessionHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void showsThePresenceOfThoseWhoShareARoom() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 eve = server.engine.addUser(u"eve"_s);
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        server.engine.addRoom(RoomType::Public, {ann, bob});
        const UserSession* session = server.addSession(bob, ClientType::Web);
        server.ask<SetPresenceStatusResponse>(SetPresenceStatusRequest(7, PresenceStatus::Sleeping), bob,
                                              session->userSessionId());

        using Statuses = QMap<qint64, PresenceStatus>;
        const auto statuses = [&](qint64 requesterId, const FlatSet<qint64>& userIds) -> Statuses {
            // The requester is passed beside the request, so the same question can be asked
            // through different eyes. An empty set of user ids asks for everybody the requester
            // may see.
            return server.ask<PresenceStatusesResponse>(PresenceStatusesRequest(7, userIds), requesterId)
                .presenceStatuses();
        };
        // Ann has no session and therefore counts as offline, while Bob has a session and has set
        // his own status.
        const Statuses annsView{{ann, PresenceStatus::Offline}, {bob, PresenceStatus::Sleeping}};
        QCOMPARE(statuses(ann, {}), annsView);
        // Eve shares no room with Ann and 99 is nobody's id. Both are left out of the answer
        // without an error.
        QCOMPARE(statuses(ann, {bob, eve, 99}), Statuses({{bob, PresenceStatus::Sleeping}}));
        QCOMPARE(statuses(eve, {}), Statuses({{eve, PresenceStatus::Offline}}));
        // An administrator sees users without sharing a room with them. QMap sorts its keys, so
        // the expected list relies on ids growing in the order of creation.
        QCOMPARE(statuses(admin, {}).keys(), QList({ann, bob, eve, admin}));
        const LogCapture log;
        // A requester who doesn't exist gets an empty map.
        QCOMPARE(statuses(98, {}), Statuses());
    }

    void endsTheDevicesFormerSession() {
        HandlerFixture server;
        // Only this session matches the current one in both user and token; each of the others
        // differs in at least one of them.
        UserSession* former = server.addSession(1, ClientType::iOS, u"token"_s);
        UserSession* other = server.addSession(1, ClientType::iOS, u"other token"_s);
        UserSession* desktop = server.addSession(1);
        UserSession* somebodyElses = server.addSession(2, ClientType::iOS, u"token"_s);
        UserSession* current = server.addSession(1, ClientType::iOS);
        const auto setToken = [&](const QString& token) {
            server.ask<SetClientDeviceTokenResponse>(SetClientDeviceTokenRequest(7, token), 1,
                                                     current->userSessionId());
            // Lets the event loop run once before the pool is read, so that a session whose end is
            // still pending there isn't counted.
            QTest::qWait(0);
            return server->userSessionPool()->userSessionsByUserIds({1, 2});
        };
        // An empty token ends no session. The list goes by user and, within a user, from the
        // newest session to the oldest, so the other user's session comes last although it is
        // older than the current one.
        QCOMPARE(setToken(QString()), QList({current, desktop, other, former, somebodyElses}));
        QCOMPARE(setToken(u"token"_s), QList({current, desktop, other, somebodyElses}));
        QCOMPARE(current->clientDeviceToken(), u"token"_s);
    }

    void endsSessionsOnlyForTheirUserAndAdministrators() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        const auto sessionCount = [&] {
            QTest::qWait(0);
            const auto response =
                server.ask<UserSessionInfosResponse>(UserSessionInfosRequest(7, ann), admin);
            // The -1 keeps an answer about somebody else from passing as a count, above all as the
            // final 0.
            return response.userId() == ann ? response.userSessionInfos().size() : -1;
        };
        // Sessions are named by the hash of their id, and the result is the error text, empty on
        // success.
        const auto end = [&](const UserSession* session, qint64 requesterId) {
            return server.errorOf<DeleteUserSessionResponse>(
                DeleteUserSessionRequest(7, session->userSessionIdHash()), requesterId);
        };
        const UserSession* first = server.addSession(ann);
        const UserSession* second = server.addSession(ann);
        QCOMPARE(end(first, bob), u"Permission denied."_s);
        QCOMPARE(sessionCount(), 2);
        QCOMPARE(end(first, ann), QString());
        QCOMPARE(sessionCount(), 1);
        QCOMPARE(end(second, admin), QString());
        QCOMPARE(sessionCount(), 0);
        // An unknown hash is no error, even for Bob, who was refused above: there is simply
        // nothing to end.
        QCOMPARE(
            server.errorOf<DeleteUserSessionResponse>(DeleteUserSessionRequest(7, "no such hash"_ba), bob),
            QString());
    }

    void endsSessionsForGood() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const UserSession* lost = server.addSession(ann, ClientType::iOS, u"lost phone"_s);
        const UserSession* own = server.addSession(ann, ClientType::iOS, u"own phone"_s);
        // One session is ended from another, the other by its own logout. Waiting before the
        // restart would let both finish ending and hide whether their end had already been stored.
        server.ask<DeleteUserSessionResponse>(DeleteUserSessionRequest(7, lost->userSessionIdHash()), ann);
        server.ask<LogoutResponse>(LogoutRequest(7), ann, own->userSessionId());
        server.restart(); // as after a crash: the sessions had no time to end
        QCOMPARE(server->userSessionPool()->userSessionCount(), 0);
    }
};

REGISTER_TEST(PresenceAndSessionHandlersTest)
#include "PresenceAndSessionHandlersTest.moc"
