#include "CurrentPushToken.h"
#include "PushToken.h"
#include "TestRegistry.h"

using push_notification_sender_impl::CurrentPushToken;

class CurrentPushTokenTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void isRenewedInTime() {
        const QDateTime now = QDateTime::currentDateTimeUtc();
        CurrentPushToken token("FCM");
        QVERIFY(token.isTimeToRefresh());
        token.renew(PushToken("short", now.addSecs(500)));
        QVERIFY(token.isTimeToRefresh());
        QVERIFY(token.isTimeToRefresh(now.addSecs(-3600))); // the system's time was set back
        token.renew(PushToken("long", now.addSecs(3600)));
        QVERIFY(!token.isTimeToRefresh());
        QVERIFY(token.isTimeToRefresh(now.addSecs(3100))); // the machine was suspended
        token.clear();
        QVERIFY(token.isTimeToRefresh());
    }
};

REGISTER_TEST(CurrentPushTokenTest)
#include "CurrentPushTokenTest.moc"
