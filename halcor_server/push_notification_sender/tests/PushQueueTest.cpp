/*
 * Checks in which order PushQueue sends, how much it sends in one go and what it drops. The first
 * four tests enqueue pushes whose function just notes its kind in m_sent, so no network takes
 * part. They fill the queue first and then let the event loop run in waitUntil(), where the
 * sending happens. The last test posts real requests to a local service that leaves them
 * unanswered.
 */
#include "PushQueue.h"
#include "LogCapture.h"
#include "PushRequestPoster.h"
#include "PushServiceFixture.h"
#include "TestRegistry.h"
#include "WaitUntil.h"

#include <QNetworkRequest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using push_notification_sender_impl::PushQueue;
using push_notification_sender_impl::PushRequestPoster;

class PushQueueTest : public QObject {
    Q_OBJECT

    PushRequestPoster m_poster{nullptr};
    const std::shared_ptr<PushDeliveryContext> m_phone = std::make_shared<PushDeliveryContext>();
    QList<PushQueue::Kind> m_sent;

    // Sets the creation time back by the given age, so that a test can have an old push without
    // waiting for it.
    std::shared_ptr<const PushQueue::Push> push(PushQueue::Kind kind, std::chrono::seconds age = 0s) {
        return std::make_shared<const PushQueue::Push>(
            PushQueue::Push{kind, [this, kind](const PushDeliveryContext&) { m_sent.append(kind); },
                            std::chrono::steady_clock::now() - age});
    }

private Q_SLOTS:
    // Qt Test calls this before each test function. They share one object, so m_sent would
    // otherwise still hold the kinds of the previous test.
    void init() { m_sent.clear(); }

    void sendsWhatIsUrgentFirst() {
        PushQueue queue(&m_poster, nullptr);
        QList<PushQueue::Kind> expected;
        for (const auto kind : {PushQueue::TextMessageToMany, PushQueue::Test, PushQueue::Nudge,
                                PushQueue::TextMessage, PushQueue::Call}) {
            queue.enqueue(push(kind, 6s), m_phone);
            queue.enqueue(push(kind, 6s), m_phone);
            // The loop goes from the least urgent kind to the most urgent, so putting each pair in
            // front yields the order of sending: two calls, two text messages, two nudges and so
            // on, ten in all.
            expected = QList{kind, kind} + expected;
        }
        QVERIFY(waitUntil([&] { return m_sent.size() == expected.size(); }));
        QCOMPARE(m_sent, expected);
    }

    void letsOthersHaveTheirTurn() {
        PushQueue queue(&m_poster, nullptr);
        const auto nudge = push(PushQueue::Nudge);
        for (int i = 0; i < 250; ++i)
            queue.enqueue(nudge, m_phone);
        QVERIFY(waitUntil([&] { return !m_sent.isEmpty(); }));
        // One turn sends 100 pushes and then gives the event loop back. The 250 therefore need
        // three turns: 100, 100 and 50.
        QCOMPARE(m_sent.size(), 100);
        QVERIFY(waitUntil([&] { return m_sent.size() == 250; }));
    }

    void forgetsWhatComesTooLate() {
        PushQueue queue(&m_poster, nullptr);
        LogCapture log;
        // At these ages the call and the text message are too old, while a nudge and a test of 31
        // seconds still go out. Two drops make one log line.
        queue.enqueue(push(PushQueue::Call, 31s), m_phone);
        queue.enqueue(push(PushQueue::TextMessage, 301s), m_phone);
        queue.enqueue(push(PushQueue::Nudge, 31s), m_phone);
        // Nobody else holds this context, so it is gone when enqueue() returns, and its push must
        // not be sent. Just one Test is expected below.
        queue.enqueue(push(PushQueue::Test, 31s), std::make_shared<const PushDeliveryContext>());
        queue.enqueue(push(PushQueue::Test, 31s), m_phone);
        // Test is the least urgent kind here. Once it is sent, the others have been sent or
        // dropped.
        QVERIFY(waitUntil([&] { return m_sent.contains(PushQueue::Test); }));
        QCOMPARE(m_sent, QList({PushQueue::Nudge, PushQueue::Test}));
        QCOMPARE(log.take(),
                 QStringList(u"Push notifications are dropped because their service takes too long."_s));
    }

    void keepsNoMoreThanPhonesCanBeTold() {
        PushQueue queue(&m_poster, nullptr);
        LogCapture log;
        queue.enqueue(push(PushQueue::Nudge, 301s), m_phone);
        const auto nudge = push(PushQueue::Nudge);
        for (int i = 0; i < 100'010; ++i)
            queue.enqueue(nudge, m_phone);
        queue.enqueue(push(PushQueue::Call), m_phone);
        // Taken before the event loop runs, so the line comes from enqueue() itself, and once for
        // however many are dropped.
        QCOMPARE(log.take(),
                 QStringList(u"Too many push notifications wait for their service; some are dropped."_s));
        QVERIFY(waitUntil([&] { return m_sent.size() > 100'000; }));
        // Of 100'012 pushes, 11 are dropped: the call and 100'000 nudges remain. The call gets in
        // although it comes last, when the queue is already full.
        QCOMPARE(m_sent.size(), 100'001);
        QCOMPARE(m_sent.constFirst(), PushQueue::Call);
    }

    // Whatever Qt had of them would time out there unsent.
    void waitsForAServiceThatIsStuck() {
        PushServiceFixture service;
        PushRequestPoster poster(nullptr, 2s);
        PushQueue queue(&poster, nullptr);
        const auto enqueue = [&](PushQueue::Kind kind, const QString& path) {
            const auto post = [&poster, url = service.url().resolved(QUrl(path))](
                                  const PushDeliveryContext&) { poster.post(QNetworkRequest(url), {}); };
            queue.enqueue(std::make_shared<const PushQueue::Push>(PushQueue::Push{kind, post}), m_phone);
        };
        LogCapture log;
        for (int i = 0; i < 150; ++i)
            enqueue(PushQueue::Nudge, u"/3/device/slow"_s);
        // 100 requests are under way without an answer, and the other 50 nudges stay in the queue
        // until the poster's two seconds are over.
        service.waitForPushes(100);
        enqueue(PushQueue::Call, u"/3/device/call"_s);
        // The 50 nudges left and the call. Their order of arrival is not checked, just that the
        // call is among them.
        const auto later = service.waitForPushes(51);
        QCOMPARE(later.size(), 51);
        QVERIFY(
            std::ranges::any_of(later, [](const auto& push) { return push.path == "/3/device/call"_L1; }));
    }
};

REGISTER_TEST(PushQueueTest)
#include "PushQueueTest.moc"
