/*
 * Checks the push notification settings: four switches followed by the custom options for Android
 * and for iOS, each nested as a byte array. Expected bytes are built by hand with ArgList and
 * compared in both directions, so a mistake made alike in writing and reading cannot cancel itself
 * out. Further tests cover an older and shorter form, damaged input, replacing the private key and
 * deriving the Firebase options.
 */
#include "ServerPushNotificationOptions.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// Shared by the tests and constant, so they cannot influence one another. Each text is different,
// which makes swapped fields visible.
const CustomPushOptionsForAndroid customOptions(u"project"_s, u"application"_s, u"api key"_s, u"key id"_s,
                                                u"private key"_s, u"client@mail"_s, u"uri"_s);

} // namespace

class ServerPushNotificationOptionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesAndReadsEveryField() {
        const ServerPushNotificationOptions options(true, false, true, false, customOptions, {});
        ArgList custom;
        // Must follow the order of the constructor arguments of customOptions, since the list
        // stores values by position and without names.
        for (const QString& text : {u"project"_s, u"application"_s, u"api key"_s, u"key id"_s,
                                    u"private key"_s, u"client@mail"_s, u"uri"_s})
            custom.appendString(text);
        ArgList expected;
        for (const bool flag : {true, false, true, false})
            expected.appendBool(flag);
        expected.appendByteArray(custom.data());
        // The options for iOS have no fields and take an empty entry, which still has to be there
        // as the sixth value.
        expected.appendByteArray({});

        QCOMPARE(options.toByteArray(), expected.data());
        QVERIFY(ServerPushNotificationOptions::fromByteArray(expected.data()) == options);
    }

    // A list with one enabled switch stands for the default settings, so data written in that form
    // stays readable.
    void readsTheOldSingleSwitch() {
        ArgList args;
        args.appendBool(true);
        QVERIFY(ServerPushNotificationOptions::fromByteArray(args.data()) ==
                ServerPushNotificationOptions::defaultValue());
    }

    void unreadableBytes() {
        LogCapture log;
        // Empty input is an error for the whole record, which needs its first switch, but for the
        // custom options it simply means that none are set. Only the first case logs.
        QVERIFY(ServerPushNotificationOptions::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read bool by index 0\""_s));
        QVERIFY(CustomPushOptionsForAndroid::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList());

        // Custom options that cannot be read leave the switches usable.
        ArgList args;
        for (int i = 0; i < 4; ++i)
            args.appendBool(true);
        // Not a readable list, so reading the nested options fails and logs once, while the four
        // switches before it have already been read.
        args.appendByteArray("?"_ba);
        args.appendByteArray({});
        const auto options = ServerPushNotificationOptions::fromByteArray(args.data());
        QVERIFY(!options.isNull() && options.isUseCustomPushOptionsForAndroid());
        QVERIFY(options.customPushOptionsForAndroid().isNull());
        QCOMPARE(log.take().size(), 1);
    }

    void blanksOnlyThePrivateKey() {
        const ServerPushNotificationOptions original(true, false, true, false, customOptions, {});
        ServerPushNotificationOptions options = original;
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid({}, &options);
        QVERIFY(options != original);
        QVERIFY(options.customPushOptionsForAndroid().privateKey().isEmpty());
        // Putting the same key back restores equality with the original, which proves that
        // blanking it touched no other field.
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(u"private key"_s, &options);
        QVERIFY(options == original);

        // Setting a key on null options, even an empty one, creates both the options and the
        // custom options inside them. Callers cannot rely on null staying null.
        ServerPushNotificationOptions null;
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid({}, &null);
        QVERIFY(!null.isNull() && !null.customPushOptionsForAndroid().isNull());
    }

    void offersFirebaseOptionsOnlyWhenCustomOptionsAreUsed() {
        // The two differ only in the third switch, which selects custom options for Android. When
        // it is off, the custom options are still stored but the Firebase options come out empty.
        const ServerPushNotificationOptions used(true, true, true, false, customOptions, {});
        const ServerPushNotificationOptions unused(true, true, false, false, customOptions, {});
        QVERIFY(used.toFirebaseOptions() == FirebaseOptions(u"project"_s, u"application"_s, u"api key"_s));
        QVERIFY(unused.toFirebaseOptions() == FirebaseOptions());
    }

    // The key is printed only as its length, 11 for "private key", so that it does not end up in
    // logs.
    void debugTextHidesThePrivateKey() {
        const ServerPushNotificationOptions options(true, false, true, false, customOptions, {});
        QCOMPARE(options.toString(),
                 u"QString ServerPushNotificationOptions[m_isPushNotificationsEnabledForAndroid=true, "
                 "m_isPushNotificationsEnabledForIOS=false, m_isUseCustomPushOptionsForAndroid=true, "
                 "m_isUseCustomPushOptionsForIOS=false, "
                 "m_customPushOptionsForAndroid=QString CustomPushOptionsForAndroid[m_projectId=project, "
                 "m_applicationId=application, m_apiKey=api key, m_privateKeyId=key id, "
                 "m_privateKey.size()=11, m_clientEmail=client@mail, m_tokenUri=uri], "
                 "m_customPushOptionsForIOS=QString CustomPushOptionsForIOS[]]"_s);
    }
};

REGISTER_TEST(ServerPushNotificationOptionsTest)

#include "ServerPushNotificationOptionsTest.moc"
