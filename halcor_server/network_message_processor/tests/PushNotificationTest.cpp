/*
 * Follows text messages, nudges and calls from a connected client to the push services, which
 * PushServiceFixture plays. World sets up one room whose members each have a phone, and its
 * waitForPushes turns the requests that arrive into decrypted JSON by phone name. The single test
 * runs as one sequence over the same world, so each step relies on the pushes of the former one
 * having been taken.
 */
#include "AesCrypt.h"
#include "HandlerFixture.h"
#include "PresenceStatus.h"
#include "PushServiceFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserSession.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "WaitUntil.h"
#include "call/StartCallRequest.h"
#include "nudge/SendNudgeRequest.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/read_timestamps/SetTextMessagesReadTimestampsRequest.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// From a client's request to the phones of the others, over the push services.
class PushNotificationTest : public QObject {
    Q_OBJECT

    static HalcorServerConfig config(const PushServiceFixture& service) {
        HalcorServerConfig config;
        config.pushServices = service.services();
        return config;
    }

    // The order of the members matters: the server's configuration is made from the service, so
    // the service has to be built first, and it is destroyed only after the server.
    struct World {
        PushServiceFixture service;
        HandlerFixture server{config(service)};
        QMap<QString, qint64> userIds;
        QMap<QString, UserSession*> phones;
        // All phones share this key, so a push can be decrypted without knowing first whose it is.
        QByteArray key = AesCrypt::generateCryptKey();
        qint64 roomId = 0;

        // Each has a phone whose token is the name, and wants to be woken while away.
        explicit World(const QStringList& names) {
            FlatSet<qint64> members;
            for (const QString& name : names) {
                userIds[name] = server.engine.addUser(name);
                members.insert(userIds[name]);
                // The name doubles as the device token, which lets waitForPushes map a push back
                // to its user.
                phones[name] = server.addSession(userIds[name], ClientType::Android, name);
                phones[name]->setPushNotificationEncryptionKey(key);
                phones[name]->setUserPushNotificationOptions({true, {PresenceStatus::Away}});
            }
            roomId = server.engine.addRoom(RoomType::Public, members);
            // The request for an access token comes before any message is sent, and taking it here
            // keeps it apart from the pushes. QVERIFY would merely leave the constructor and let
            // the test go on, hence qFatal.
            if (!waitUntil([this] { return !service.takeRequests().isEmpty(); }))
                qFatal("The server asks for no access token.");
        }

        // By the names of the phones; the rest is what the phone decrypts.
        QMap<QString, QJsonObject> waitForPushes(int count) {
            QMap<QString, QJsonObject> pushes;
            for (const auto& push : service.waitForPushes(count)) {
                const QJsonValue message = push.json()["message"_L1];
                const QJsonValue data = message["data"_L1];
                // A push carries its secret under one key or the other. The missing one reads as
                // an empty string, so joining the two yields whichever is there.
                const QString secret =
                    data["halcor.message"_L1].toString() + data["halcor.call"_L1].toString();
                const QByteArray bytes = QByteArray::fromBase64(secret.toLatin1());
                // Two pushes for the same phone would share one entry, the later replacing the
                // earlier.
                pushes[message["token"_L1].toString()] =
                    QJsonDocument::fromJson(AesCrypt().decrypt(bytes, key)).object();
            }
            return pushes;
        }
    };

private Q_SLOTS:
    void wakesThePhonesOfThoseWhoAreAway() {
        // Phones whose pushes get stuck or refused come first and are in nobody's way.
        World world({u"slow"_s, u"refused"_s, u"bob"_s, u"online"_s, u"reader"_s, u"muted"_s, u"ann"_s});
        const Engine* engine = world.server.engine.get();
        // Muting belongs to the membership, not to the user, so the relation is fetched, changed
        // and written back.
        UserToRoomRelation membership =
            engine->userToRoomRelationEngine()->findUserToRoomRelationByUserIdAndRoomId(
                world.userIds[u"muted"_s], world.roomId);
        UserToRoomRelationProperties properties;
        properties.setNotificationsMuted(true);
        membership.setProperties(properties);
        engine->userToRoomRelationEngine()->updateUserToRoomRelation(membership);
        // Ann sends from a second session, while her phone is as much a candidate for a push as
        // the others. The online user, by contrast, is connected with the phone's own session.
        ClientFixture ann(world.server.get(), world.server.addSession(world.userIds[u"ann"_s]));
        ClientFixture online(world.server.get(), world.phones[u"online"_s]);

        ann.send(CreateTextMessageRequest(1, world.roomId, 0, TextMessageType::Regular,
                                          TextMarkupType::TextPlain, u"Hello"_s, QByteArray()));
        // Once this event has arrived the message is stored, so its id can be looked up below.
        online.takeMessagesUntil(NetworkMessageType::TextMessageCreatedEvent);
        const qint64 textMessageId =
            engine->textMessageEngine()->lastTextMessageByRoomId(world.roomId).textMessageId();
        ClientFixture reader(world.server.get(), world.server.addSession(world.userIds[u"reader"_s]));
        // Read from a second session while the pushes are still to come, which must spare the
        // reader's phone.
        reader.send(SetTextMessagesReadTimestampsRequest(1, {textMessageId}, {}));

        LogCapture log;
        const QMap<QString, QJsonObject> pushes = world.waitForPushes(3);
        // Seven members less four: one is online, one has read the message, one has muted the room
        // and Ann wrote it. The names come sorted because they are the keys of a QMap.
        QCOMPARE(pushes.keys(), QStringList({u"bob"_s, u"refused"_s, u"slow"_s}));
        QCOMPARE(pushes[u"bob"_s]["title"_L1].toString(), u"ann"_s);
        QCOMPARE(pushes[u"bob"_s]["body"_L1].toString(), u"Hello"_s);

        QStringList warnings;
        // The log is emptied at each try, so the matching lines are collected until there is one.
        QVERIFY(waitUntil([&] { return !(warnings += log.take().filter(u"Cannot send"_s)).isEmpty(); }));
        QCOMPARE(warnings.size(), 1);
        QVERIFY2(warnings[0].contains(u"NOT_FOUND"_s), qPrintable(warnings[0]));
        // The refusal is only logged; the session keeps its token.
        QCOMPARE(world.phones[u"refused"_s]->clientDeviceToken(), u"refused"_s);

        // Nothing else has come since, and neither nudges nor calls wait for the slow phone.
        const qint64 bobId = world.userIds[u"bob"_s];
        const qint64 strangerId = world.server.engine.addUser(u"stranger"_s);
        world.server.addSession(strangerId, ClientType::Android, u"stranger"_s);
        // The stranger has a device token but is no member of the room, so the nudge may wake Bob
        // alone.
        ann.send(SendNudgeRequest(2, world.roomId, {bobId, strangerId}));
        const QMap<QString, QJsonObject> nudges = world.waitForPushes(1);
        QCOMPARE(nudges.keys(), QStringList(u"bob"_s));
        QCOMPARE(nudges[u"bob"_s]["body"_L1].toString(), u"ann is nudging you"_s);
        // Both are called, but the online user learns of it through the connection, as the last
        // check shows, and only Bob's phone needs a push.
        ann.send(StartCallRequest(3, world.roomId, {bobId, world.userIds[u"online"_s]}));
        const QMap<QString, QJsonObject> calls = world.waitForPushes(1);
        QCOMPARE(calls.keys(), QStringList(u"bob"_s));
        QCOMPARE(calls[u"bob"_s]["callerUserName"_L1].toString(), u"ann"_s);
        QVERIFY(online.takeMessageNames().contains(u"IncomingCallEvent"_s));
    }
};

REGISTER_TEST(PushNotificationTest)
#include "PushNotificationTest.moc"
