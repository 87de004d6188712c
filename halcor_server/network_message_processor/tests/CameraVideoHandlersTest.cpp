/*
 * Checks which rooms the server keeps in a session's summary, which connections get a relayed
 * video frame, and in whose name a camera snapshot may be sent. The summary ties the first two
 * together: the first test sends it as a request and sees it filtered, the second sets it straight
 * on the sessions and then counts the frames that arrive. Counting takes the messages out of the
 * clients, so each count covers only what was sent since the one before.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "diagnostics/SetUserSessionDiagnosticSettingsRequest.h"
#include "user_intercom/SetUserIntercomSummaryRequest.h"
#include "video/CameraSnapshotBroadcast.h"
#include "video/TransmitSvcVideoFrameRequest.h"
#include "video/TransmitSvcVideoFrameResponse.h"
#include "video/TransmitVideoFrameRequest.h"
#include "video/TransmitVideoFrameResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class CameraVideoHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsTheRoomsWhereTheUserMayDoSo() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 own = server.engine.addRoom(RoomType::Public, {ann});
        const qint64 foreign = server.engine.addRoom(RoomType::Public, {bob});
        const UserSession* session = server.addSession(ann);
        const FlatSet<qint64> both{own, foreign};
        server.ask<SetUserIntercomSummaryResponse>(
            SetUserIntercomSummaryRequest(1, both, {}, {foreign}, both), ann, session->userSessionId());
        // Ann is a member of her own room only. The foreign room is dropped from each set that
        // named it, so the third set, which held nothing else, ends up empty, and the request as a
        // whole is still answered.
        QCOMPARE(session->userIntercomSummary(), UserIntercomSummary(ann, {own}, {}, {}, {own}));
    }

    void relaysFramesToWhoWatches() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 room = server.engine.addRoom(RoomType::Public, {ann, bob});
        const qint64 otherRoom = server.engine.addRoom(RoomType::Public, {ann, bob});
        const auto addWatcher = [&](qint64 userId, const FlatSet<qint64>& watchedRoomIds) {
            UserSession* session = server.addSession(userId);
            // Set directly, without the request handler and its filter.
            session->setUserIntercomSummary(UserIntercomSummary(userId, {}, {}, watchedRoomIds, {}));
            return session;
        };
        UserSession* sender = server.addSession(ann);
        // The sender watches the room too, so that a count of 0 for her own client can't come from
        // her not watching.
        sender->setUserIntercomSummary(UserIntercomSummary(ann, {}, {}, {room}, {room}));
        UserSession* watcher = addWatcher(bob, {room, otherRoom});

        ClientFixture senderClient(server.get(), sender);
        ClientFixture sendersTablet(server.get(), addWatcher(ann, {room}));
        ClientFixture watcherClient(server.get(), watcher);
        // Two connections share this one session, and each must get the frame.
        ClientFixture watchersSecondConnection(server.get(), watcher);
        ClientFixture elsewhere(server.get(), addWatcher(bob, {otherRoom}));
        // The counts come in the order of the list below: sender, her tablet, watcher, his second
        // connection, elsewhere. Taking the names empties the clients of other events as well.
        const auto framesOfAll = [&](const QString& eventName) {
            QList<qsizetype> counts;
            for (ClientFixture* client :
                 {&senderClient, &sendersTablet, &watcherClient, &watchersSecondConnection, &elsewhere})
                counts.append(client->takeMessageNames().count(eventName));
            return counts;
        };
        const auto transmitBoth = [&] {
            server.ask<TransmitVideoFrameResponse>(TransmitVideoFrameRequest(1, HalcorVideoFrame()), ann,
                                                   sender->userSessionId());
            server.ask<TransmitSvcVideoFrameResponse>(
                TransmitSvcVideoFrameRequest(1, SvcVideoFrame(1, true, {}, QSize())), ann,
                sender->userSessionId());
        };

        transmitBoth();
        // Ann's tablet gets the frame although it belongs to the same user, because only the
        // sending session is left out. The last client watches just the other room, where ann
        // isn't sending.
        QCOMPARE(framesOfAll(u"VideoFrameEvent"_s), QList<qsizetype>({0, 1, 1, 1, 0}));
        // The previous count also took the SVC events away, so both kinds are sent again.
        transmitBoth();
        QCOMPARE(framesOfAll(u"SvcVideoFrameEvent"_s), QList<qsizetype>({0, 1, 1, 1, 0}));

        // With the third setting on, the sender's own client gets its frames back: its count goes
        // from 0 to 1 and the others stay as they were.
        server.ask<SetUserSessionDiagnosticSettingsResponse>(
            SetUserSessionDiagnosticSettingsRequest(1, UserSessionDiagnosticSettings(false, false, true)),
            ann, sender->userSessionId());
        transmitBoth();
        QCOMPARE(framesOfAll(u"VideoFrameEvent"_s), QList<qsizetype>({1, 1, 1, 1, 0}));

        // Nobody's client is left alone with its request.
        server.ask<TransmitVideoFrameResponse>(TransmitVideoFrameRequest(1, HalcorVideoFrame()), ann);
    }

    void showsSnapshotsOfTheirSender() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 eve = server.engine.addUser(u"eve"_s);
        server.engine.addRoom(RoomType::Public, {ann, bob});
        ClientFixture anns(server.get(), server.addSession(ann));
        ClientFixture bobs(server.get(), server.addSession(bob));
        ClientFixture eves(server.get(), server.addSession(eve));
        const QString snapshot = u"CameraSnapshotBroadcast"_s;

        // The broadcast comes back to ann's client too. Waiting for it there shows that the server
        // has handled it before bob's messages are counted.
        anns.send(CameraSnapshotBroadcast(ann, "image"));
        anns.takeMessagesUntil(NetworkMessageType::CameraSnapshotBroadcast);
        QCOMPARE(bobs.takeMessageNames().count(snapshot), 1);

        // Eve names ann as the user of the picture. She gets an error, and bob, whose earlier
        // messages are already taken, sees nothing new.
        eves.send(CameraSnapshotBroadcast(ann, "image"));
        eves.takeMessagesUntil(NetworkMessageType::ServerErrorEvent);
        QCOMPARE(bobs.takeMessageNames().count(snapshot), 0);
    }
};

REGISTER_TEST(CameraVideoHandlersTest)
#include "CameraVideoHandlersTest.moc"
