#include "PushNotificationSender.h"
#include "AesCrypt.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "PushServiceFixture.h"
#include "PushTokenManager.h"
#include "RoomType.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "SslCertificateFactory.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "WaitUntil.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;
using push_notification_sender_impl::PushTokenManager;
using Request = PushServiceFixture::Request;

class PushNotificationSenderTest : public QObject {
    Q_OBJECT

    struct World {
        PushServiceFixture service;
        EngineFixture engine;
        qint64 ann = engine.addUser(u"ann"_s);
        qint64 bob = engine.addUser(u"bob"_s);
        qint64 roomId = engine.addRoom(RoomType::Public, {ann, bob});
        QByteArray key = AesCrypt::generateCryptKey();
        QList<std::shared_ptr<PushDeliveryContext>> phones;
        PushNotificationSender sender{service.services(), engine.get(), nullptr};

        World() {
            engine->serverPropertyEngine()->setServerId("\x0a\xff"_ba);
            waitForTokens();
        }

        void waitForTokens() {
            auto* tokens = sender.findChild<PushTokenManager*>();
            if (!waitUntil([tokens] { return !tokens->fcmPushToken()->isTimeToRefresh(); }))
                qFatal("No access token came.");
        }

        std::shared_ptr<PushDeliveryContext> addPhone(const ClientType& clientType, const QString& token,
                                                      qint64 userId) {
            phones.append(std::make_shared<PushDeliveryContext>(
                PushDeliveryContext{userId, clientType, token, "voip-"_L1 + token, true, key}));
            return phones.last();
        }

        QJsonObject decrypt(const QJsonValue& value) const {
            const QByteArray bytes = QByteArray::fromBase64(value.toString().toLatin1());
            return QJsonDocument::fromJson(AesCrypt().decrypt(bytes, key)).object();
        }

        void setOptions(const ServerPushNotificationOptions& options) {
            engine->serverPropertyEngine()->setServerPushNotificationOptions(options);
        }
    };

    static QJsonObject takeData(const Request& push) {
        return push.json()["message"_L1]["data"_L1].toObject();
    }

    // Of two requests that wait, the heavier one leaves first.
    static int weightOf(const Request& push) { return push.headers["weight"_L1].toInt(); }

private Q_SLOTS:
    void reachesIphones() {
        World world;
        const auto phone = world.addPhone(ClientType::iOS, u"abc"_s, world.bob);
        world.sender.sendNudgePushNotification(world.ann, world.roomId, {phone});
        const Request nudge = world.service.waitForPushes().constFirst();
        QCOMPARE(nudge.path, u"/3/device/abc"_s);
        const QJsonObject& headers = nudge.headers;
        QVERIFY(headers[":authority"_L1].toString().startsWith(u"127.0.0.1"_s));
        QCOMPARE(headers["authorization"_L1].toString(), u"bearer apns-token"_s);
        QCOMPARE(headers["apns-push-type"_L1].toString(), u"alert"_s);
        QCOMPARE(headers["apns-topic"_L1].toString(), PushServices().iosApplicationId);
        QCOMPARE(headers["apns-id"_L1].toString().size(), 36);

        const QString bob = QString::number(world.bob);
        const QString ann = QString::number(world.ann);
        const QString roomId = QString::number(world.roomId);
        QJsonObject body = nudge.json();
        const QJsonObject secret = world.decrypt(body.take("halcor.message"_L1));
        QCOMPARE(secret["title"_L1].toString(), u"ann"_s);
        QCOMPARE(secret["body"_L1].toString(), u"ann is nudging you"_s);
        const QJsonObject alert{{u"title"_s, u"Halcor"_s}, {u"body"_s, u"Someone is nudging you"_s}};
        QCOMPARE(body, QJsonObject({{u"aps"_s, QJsonObject{{u"alert"_s, alert},
                                                           {u"sound"_s, u"nudge.wav"_s},
                                                           {u"mutable-content"_s, 1}}},
                                    {u"type"_s, u"3"_s},
                                    {u"serverId"_s, u"0aff"_s},
                                    {u"recipientUserId"_s, bob},
                                    {u"senderUserId"_s, ann},
                                    {u"roomId"_s, roomId}}));

        phone->isClientSignedByProductionCertificate = false;
        world.sender.sendVoIpPushNotification(world.roomId, world.ann, phone);
        const Request call = world.service.waitForPushes().constFirst();
        QCOMPARE(call.path, u"/3/device/voip-abc"_s);
        QVERIFY(weightOf(call) > weightOf(nudge));
        QVERIFY(call.headers[":authority"_L1].toString().startsWith(u"localhost"_s));
        QCOMPARE(call.headers["apns-push-type"_L1].toString(), u"voip"_s);
        QCOMPARE(call.headers["apns-topic"_L1].toString(), PushServices().iosApplicationId + u".voip"_s);
        body = call.json();
        QJsonObject ids{{u"serverId"_s, u"0aff"_s},
                        {u"callerUserId"_s, ann},
                        {u"calleeUserId"_s, bob},
                        {u"roomId"_s, roomId}};
        QCOMPARE(world.decrypt(body.take("halcor.call"_L1)), ids);
        ids["type"_L1] = u"4"_s;
        QCOMPARE(body, ids);

        // A client's token must not choose another of the service's addresses.
        phone->clientDeviceToken = u"../x?y#z"_s;
        phone->pushNotificationEncryptionKey.clear();
        world.sender.sendTestPushNotification(phone);
        const Request test = world.service.waitForPushes().constFirst();
        QCOMPARE(test.path, u"/3/device/..%2Fx%3Fy%23z"_s);
        QVERIFY(!test.json().contains(u"halcor.message"_s));
    }

    void reachesAndroidPhones() {
        World world;
        const auto phone = world.addPhone(ClientType::Android, u"abc"_s, world.bob);
        world.sender.sendNudgePushNotification(99, world.roomId, {phone});
        const Request nudge = world.service.waitForPushes().constFirst();
        QCOMPARE(nudge.path, "/v1/projects/"_L1 + PushServices().firebaseProjectId + "/messages:send"_L1);
        QCOMPARE(nudge.headers["authorization"_L1].toString(), u"Bearer fcm-token"_s);
        const QJsonObject message = nudge.json()["message"_L1].toObject();
        QCOMPARE(message["token"_L1].toString(), u"abc"_s);
        QCOMPARE(message["android"_L1]["priority"_L1].toString(), u"high"_s);
        QJsonObject data = takeData(nudge);
        const QJsonObject secret = world.decrypt(data.take("halcor.message"_L1));
        QCOMPARE(secret["title"_L1].toString(), u"Unknown User"_s);
        QCOMPARE(secret["channel_id"_L1].toString(), u"nudge"_s);
        const QString roomId = QString::number(world.roomId);
        QCOMPARE(data, QJsonObject({{u"type"_s, u"3"_s},
                                    {u"serverId"_s, u"0aff"_s},
                                    {u"recipientUserId"_s, QString::number(world.bob)},
                                    {u"senderUserId"_s, u"99"_s},
                                    {u"roomId"_s, roomId},
                                    {u"channel_id"_s, u"nudge"_s},
                                    {u"sound"_s, u"nudge.wav"_s}}));

        world.sender.sendVoIpPushNotification(world.roomId, world.ann, phone);
        const Request call = world.service.waitForPushes().constFirst();
        QCOMPARE(call.json()["message"_L1]["token"_L1].toString(), u"voip-abc"_s);
        QVERIFY(weightOf(call) > weightOf(nudge));
        data = takeData(call);
        QCOMPARE(world.decrypt(data.take("halcor.call"_L1))["callerUserName"_L1].toString(), u"ann"_s);
        QCOMPARE(data["type"_L1].toString(), u"4"_s);

        // The desktop client is passed over.
        world.sender.sendTestPushNotification(
            world.addPhone(ClientType::LinuxDesktop, u"desktop"_s, world.bob));
        phone->pushNotificationEncryptionKey.clear();
        world.sender.sendTestPushNotification(phone);
        QCOMPARE(takeData(world.service.waitForPushes().constFirst()),
                 QJsonObject({{u"type"_s, u"1"_s},
                              {u"serverId"_s, u"0aff"_s},
                              {u"recipientUserId"_s, QString::number(world.bob)},
                              {u"channel_id"_s, u"default"_s},
                              {u"sound"_s, u"default"_s}}));
    }

    void reachesLargeRoomsAtOnce() {
        World world;
        QList<PushRecipient> phones;
        for (int i = 0; i < 250; ++i)
            phones.append(world.addPhone(ClientType::Android, QString::number(i), world.bob));
        world.sender.sendNudgePushNotification(world.ann, world.roomId, phones);
        QSet<QString> tokens;
        for (const Request& push : world.service.waitForPushes(phones.size()))
            tokens.insert(push.json()["message"_L1]["token"_L1].toString());
        QCOMPARE(tokens.size(), phones.size());

        for (const PushRecipient& phone : phones)
            world.sender.sendVoIpPushNotification(world.roomId, world.ann, phone);
        QCOMPARE(world.service.waitForPushes(phones.size()).size(), phones.size());
    }

    void sendsMessagesThatNobodyReadsInTime() {
        World world;
        QList<PushRecipient> phones;
        for (int i = 0; i < 150; ++i)
            phones.append(world.addPhone(ClientType::Android, QString::number(i), world.bob + i % 3));
        TextMessageEngine* engine = world.engine->textMessageEngine();
        QElapsedTimer timer;
        timer.start();
        for (const bool isDeleted : {false, true}) {
            engine->createTextMessage(world.ann, world.roomId, 0, TextMessageType::Regular,
                                      TextMarkupType::TextPlain, u"Hi"_s, TextMessageProperties());
            TextMessage message = engine->lastTextMessageByRoomId(world.roomId);
            world.sender.sendTextMessagePushNotification(message, phones);

            message.setText(u"Edited"_s);
            engine->updateTextMessage(message);
            message.mutableProperties().mutableTextMessageReadTimestamps().insert(world.bob, 1);
            engine->updateTextMessage(message);
            if (isDeleted)
                engine->deleteTextMessageByTextMessageId(message.textMessageId());
        }

        const QList<Request> pushes = world.service.waitForPushes(200);
        QVERIFY(timer.elapsed() >= 5000);
        QCOMPARE(pushes.size(), 200);
        for (const Request& push : pushes)
            QVERIFY(takeData(push)["recipientUserId"_L1].toString() != QString::number(world.bob));
        const QJsonObject data = takeData(pushes.constFirst());
        const QJsonObject secret = world.decrypt(data["halcor.message"_L1]);
        QCOMPARE(secret["title"_L1].toString(), u"ann"_s);
        QCOMPARE(secret["body"_L1].toString(), u"Hi"_s);
        QCOMPARE(secret["textMessageId"_L1].toString(), data["textMessageId"_L1].toString());
    }

    void largeRoomsKeepNobodyElseWaiting() {
        World world;
        const auto write = [&](const QList<PushRecipient>& recipients) {
            const TextMessage message(1, world.ann, world.roomId, 0, TextMessageType::Regular,
                                      TextMarkupType::TextPlain, u"Hi"_s, TextMessageProperties(), 1, 1);
            world.sender.sendTextMessagePushNotification(message, recipients);
        };
        QList<PushRecipient> phones;
        for (int i = 0; i < 250; ++i)
            phones.append(world.addPhone(ClientType::Android, QString::number(i), world.bob));
        write(phones);
        write({world.addPhone(ClientType::Android, u"friend"_s, world.bob)});
        QTest::qSleep(5000); // so that both are due when the queue next looks
        const QList<Request> pushes = world.service.waitForPushes(251);
        const auto friendsPush = std::ranges::find_if(pushes, [](const Request& push) {
            return push.json()["message"_L1]["token"_L1].toString() == "friend"_L1;
        });
        QVERIFY(friendsPush - pushes.cbegin() < 100);
    }

    void logsRefusalsWithoutSecrets() {
        World world;
        const QList<std::pair<ClientType, QString>> cases{{ClientType::iOS, u"400.*BadDeviceToken"_s},
                                                          {ClientType::Android, u"404.*NOT_FOUND"_s}};
        for (const auto& [clientType, expected] : cases) {
            LogCapture log;
            QStringList lines;
            world.sender.sendTestPushNotification(world.addPhone(clientType, u"refused-token"_s, world.bob));
            QVERIFY(waitUntil([&] { return !(lines += log.take()).isEmpty(); }));
            QCOMPARE(lines.size(), 1);
            QVERIFY2(lines[0].contains(QRegularExpression(expected)), qPrintable(lines[0]));
            QVERIFY2(!lines[0].contains(u"refused-token"_s), qPrintable(lines[0]));
        }
    }

    void tellsOnceOfKeysThatNobodyCanUse() {
        World world;
        world.key.chop(1);
        LogCapture log;
        for (const QString& token : {u"abc"_s, u"def"_s})
            world.sender.sendTestPushNotification(world.addPhone(ClientType::iOS, token, world.bob));
        QCOMPARE(world.service.waitForPushes(2).size(), 2);
        QCOMPARE(log.take().filter(u"key size"_s).size(), 1);
    }

    void usesTheOrganisationsOwnFirebaseAccount() {
        World world;
        const QString privateKey =
            QString::fromLatin1(SslCertificateFactory::createSelfSignedCertificate().privateKey.toPem());
        const auto setAccount = [&](const QString& projectId, const QString& tokenPath = u"/token"_s) {
            const CustomPushOptionsForAndroid account(projectId, {}, {}, {}, privateKey,
                                                      u"server@example.com"_s,
                                                      world.service.url().toString() + tokenPath);
            world.setOptions(ServerPushNotificationOptions(true, false, true, false, account, {}));
        };
        LogCapture log;
        setAccount(u"own-project"_s);
        const auto phone = world.addPhone(ClientType::Android, u"abc"_s, world.bob);
        // Tokens of the former account are gone at once, which is said once.
        log.take();
        world.sender.sendTestPushNotification(phone);
        world.sender.sendTestPushNotification(phone);
        QCoreApplication::processEvents();
        QCOMPARE(log.take(), QStringList(u"FCM access token is empty, cannot send push notification"_s));

        world.service.takeRequests();
        world.waitForTokens();
        const QList<Request> requests = world.service.takeRequests();
        QCOMPARE(requests.size(), 1); // and the push-token service is not asked
        QCOMPARE(requests[0].path, u"/token"_s);
        QCOMPARE(requests[0].headers["content-type"_L1].toString(), u"application/x-www-form-urlencoded"_s);
        static const QRegularExpression form(
            u"^assertion=[\\w-]+\\.[\\w-]+\\.[\\w-]+"
            "&grant_type=urn%3Aietf%3Aparams%3Aoauth%3Agrant-type%3Ajwt-bearer$"_s);
        QVERIFY2(form.match(QString::fromUtf8(requests[0].body)).hasMatch(), requests[0].body.constData());

        world.sender.sendTestPushNotification(phone);
        const Request push = world.service.waitForPushes().constFirst();
        QCOMPARE(push.path, u"/v1/projects/own-project/messages:send"_s);
        QCOMPARE(push.headers["authorization"_L1].toString(), u"Bearer custom-fcm-token"_s);

        setAccount(u"own-project"_s, u"/refused-token"_s);
        QStringList lines;
        QVERIFY(waitUntil([&] { return !(lines += log.take().filter(u"Cannot"_s)).isEmpty(); }));
        QCOMPARE(lines, QStringList(u"Cannot get an access token for Android phones: "
                                    "127.0.0.1 400; {\"error\": \"invalid_grant\"}"_s));

        setAccount({});
        world.waitForTokens();
        log.take();
        world.sender.sendTestPushNotification(phone);
        QCoreApplication::processEvents();
        QCOMPARE(log.take(), QStringList(u"Empty projectId in CustomPushOptionsForAndroid"_s));
    }

    void sendsNothingWhenSwitchedOff() {
        World world;
        world.setOptions(ServerPushNotificationOptions(false, true, false, false, {}, {}));
        auto* tokens = world.sender.findChild<PushTokenManager*>();
        QTRY_VERIFY_WITH_TIMEOUT(!tokens->apnsPushToken()->isTimeToRefresh(), 30'000);
        world.sender.sendTestPushNotification(world.addPhone(ClientType::Android, u"android"_s, world.bob));
        world.sender.sendTestPushNotification(world.addPhone(ClientType::iOS, u"iphone"_s, world.bob));
        QCOMPARE(world.service.waitForPushes().constFirst().path, u"/3/device/iphone"_s);
    }
};

REGISTER_TEST(PushNotificationSenderTest)
#include "PushNotificationSenderTest.moc"
