/*
 * Posts requests to a local service and judges PushRequestPoster by the connection on which they
 * arrive. The last part of the path makes the service behave differently, for instance leave a
 * request unanswered or hand it back. The tests show when the poster keeps a connection, when it
 * takes a new one, what it repeats by itself and what it logs.
 */
#include "PushRequestPoster.h"
#include "LogCapture.h"
#include "PushServiceFixture.h"
#include "TestRegistry.h"
#include "WaitUntil.h"

#include <QNetworkRequest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using push_notification_sender_impl::PushRequestPoster;

class PushRequestPosterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // A request that gets no answer within two seconds must cost the poster its connection: "fast"
    // and "slow" share the first one, and the next two "fast" share a second one.
    void leavesAConnectionThatSwallowsRequests() {
        PushServiceFixture service;
        PushRequestPoster poster(nullptr, 2s);
        const auto connectionOf = [&](const QString& device) {
            QUrl url = service.url();
            url.setPath("/3/device/"_L1 + device);
            poster.post(QNetworkRequest(url), {});
            return service.waitForPushes().constFirst().connection;
        };
        const int first = connectionOf(u"fast"_s);
        LogCapture log;
        QCOMPARE(connectionOf(u"slow"_s), first);
        QStringList lines;
        // take() empties the capture, so the lines are gathered over the rounds of waiting.
        // Waiting for the line matters, too: before it, the poster has not yet given up the old
        // connection.
        QVERIFY(waitUntil([&] { return !(lines += log.take()).isEmpty(); }));
        QCOMPARE(lines, QStringList(u"Cannot send push notification: 127.0.0.1 OperationCanceledError; "_s));
        const int second = connectionOf(u"fast"_s);
        QVERIFY(second != first);
        QCOMPARE(connectionOf(u"fast"_s), second);
    }

    void repeatsWhatComesBackUnread() {
        PushServiceFixture service;
        PushRequestPoster poster(nullptr);
        const LogCapture log;
        poster.post(QNetworkRequest(service.url().resolved(QUrl(u"/3/device/returned"_s))), {});
        // One post() makes two pushes: the service returns the first unprocessed, and the poster
        // repeats it on another connection without being asked.
        const auto pushes = service.waitForPushes(2);
        QVERIFY(pushes[0].connection != pushes[1].connection);
    }

    void repeatsWhatNeverLeft() {
        PushServiceFixture service;
        PushRequestPoster poster(nullptr);
        bool isAnswered = false;
        connect(&poster, &PushRequestPoster::requestFinished, this, [&] { isAnswered = true; });
        const auto post = [&](const QString& device) {
            poster.post(QNetworkRequest(service.url().resolved(QUrl("/3/device/"_L1 + device))), {});
        };
        post(u"last"_s);
        const int first = service.waitForPushes().constFirst().connection;
        // The three requests below must start after this answer, when the first connection has
        // nothing left to do but is not yet known to be useless.
        QVERIFY(waitUntil([&] { return isAnswered; }));

        QStringList devices{u"a"_s, u"b"_s, u"c"_s};
        for (const QString& device : devices)
            post(device);
        for (const auto& push : service.waitForPushes(devices.size())) {
            QVERIFY(push.connection != first);
            // They may arrive in any order. Taking each name out of the list makes a request that
            // arrives twice fail here, as its name is gone by then.
            QVERIFY2(devices.removeOne(push.path.section(u'/', -1)), qPrintable(push.path));
        }
    }

    void logsAServiceThatIsDown() {
        PushServiceFixture service;
        // The address stays the same but nobody listens there any more, so the connection is
        // refused at once instead of timing out.
        service.stop();
        PushRequestPoster poster(nullptr);
        LogCapture log;
        QStringList lines;
        poster.post(QNetworkRequest(service.url()), {});
        QVERIFY(waitUntil([&] { return !(lines += log.take()).isEmpty(); }));
        QCOMPARE(lines, QStringList(u"Cannot send push notification: 127.0.0.1 ConnectionRefusedError; "_s));
    }
};

REGISTER_TEST(PushRequestPosterTest)
#include "PushRequestPosterTest.moc"
