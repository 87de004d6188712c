/*
 * Checks how SvcVideoQualityManager decides how many layers of a video frame go to a receiver. It
 * is fed with frames from two senders, with confirmations that carry the receiver's own time, and
 * with a clock that the tests move by hand. Frames sent evenly but confirmed at longer intervals
 * mean a slow network and cost layers; steady confirmations bring them back. A test reads the
 * present level by sending one more frame and counting its layers.
 */
#include "SvcVideoQualityManager.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "video/SvcVideoFrameEvent.h"
#include "video/SvcVideoFrameEventConfirmationCommand.h"

#include <limits>

using namespace std::chrono_literals;
using client_server_protocol::SvcVideoFrameEvent;
using client_server_protocol::SvcVideoFrameEventConfirmationCommand;

namespace {

// The manager reads this through the lambda given in init(), so time stands still unless a test
// moves it. That makes limits exact to the millisecond.
std::chrono::milliseconds now;

SvcVideoFrame frameOf(int layersCount) {
    return SvcVideoFrame(7, true,
                         QList<SvcVideoFrameLayer>(layersCount, SvcVideoFrameLayer(QSize(1, 1), 0, "data")),
                         QSize(64, 48));
}

} // namespace

class SvcVideoQualityManagerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test calls this before each test function. The manager starts afresh, while the server
    // and its two sessions are shared by all tests.
    void init() {
        now = 1h;
        m_manager = std::make_unique<SvcVideoQualityManager>([] { return now; });
    }

    void numbersTheFramesOfAllSenders() {
        const SvcVideoFrameEvent first = send(m_ann, 4);
        QCOMPARE(first.svcVideoFrameEventId(), 1);
        QCOMPARE(first.senderUserId(), m_ann->userId());
        QCOMPARE(first.svcVideoFrame().sequenceNumber(), 7);
        QVERIFY(first.svcVideoFrame().isKeyFrame());
        // Four layers were made, but no more than three are passed on.
        QCOMPARE(first.svcVideoFrame().layers().size(), 3);
        QCOMPARE(first.svcVideoFrame().originalSize(), QSize(64, 48));
        QCOMPARE(send(m_bob, 3).svcVideoFrameEventId(), 2);
    }

    void sendsNoMoreLayersThanTheSenderMadeLast() {
        QCOMPARE(layersOf(m_ann, 2), 2);
        QCOMPARE(layersOf(m_ann, 3), 2);
        QCOMPARE(layersOf(m_ann, 0), 0);
        // After a frame without layers the sender falls to one layer and not to none, so the
        // picture can come back. Bob's stream is not affected.
        QCOMPARE(layersOf(m_ann, 3), 1);
        QCOMPARE(layersOf(m_bob, 3), 3);
        now += 10'001ms;
        QCOMPARE(layersOf(m_ann, 3), 3);
    }

    // Forty unconfirmed frames are let through and the next is refused. Exactly 10 s later it is
    // still refused, 1 ms after that one passes.
    void spendsNoFramesOnAReceiverWhoDoesNotConfirm() {
        now += 3s;
        for (int i = 0; i < 40; ++i)
            QVERIFY(!send(m_ann, 3).isNull());
        QVERIFY(send(m_ann, 3).isNull());
        now += 10s;
        QVERIFY(send(m_ann, 3).isNull());
        now += 1ms;
        const SvcVideoFrameEvent event = send(m_ann, 3);
        // Refused frames use up no number: after 40 frames the next is 41. It starts again with a
        // single layer.
        QCOMPARE(event.svcVideoFrameEventId(), 41);
        QCOMPARE(event.svcVideoFrame().layers().size(), 1);
    }

    void followsTheNetwork() {
        // Frames are sent every 100 ms.
        exchangeFrames(31, 109);
        QCOMPARE(layersOf(m_ann, 3), 3);
        // One more slow interval, the 32nd, tips the balance: 109 ms between confirmations against
        // 100 ms between frames. The next step down takes 25 further frames.
        exchangeFrames(1, 109);
        QCOMPARE(layersOf(m_ann, 3), 2);
        exchangeFrames(24, 109);
        QCOMPARE(layersOf(m_ann, 3), 2);
        exchangeFrames(1, 109);
        QCOMPARE(layersOf(m_ann, 3), 1);

        // The average remembers for two frames more that the network was slow; then 20 s have to pass.
        exchangeFrames(2 + 199, 100);
        QCOMPARE(layersOf(m_ann, 3), 1);
        // This completes 2 + 200 frames, and 200 frames of 100 ms are the 20 s. The next layer
        // again takes 200 frames.
        exchangeFrames(1, 100);
        QCOMPARE(layersOf(m_ann, 3), 2);
        exchangeFrames(199, 100);
        QCOMPARE(layersOf(m_ann, 3), 2);
        exchangeFrames(1, 100);
        QCOMPARE(layersOf(m_ann, 3), 3);
    }

    void takesFromTheBestStreamAndGivesToTheWorst() {
        const auto layersOfBoth = [this] { return QList{layersOf(m_bob, 2), layersOf(m_ann, 3)}; };
        QCOMPARE(layersOfBoth(), QList({2, 3}));
        // Ann has three layers and Bob two, so she pays first. Once both have two, the next cut
        // takes Bob to one, and he is also the first to get a layer back.
        exchangeFrames(32, 109);
        QCOMPARE(layersOfBoth(), QList({2, 2}));
        exchangeFrames(25, 109);
        QCOMPARE(layersOfBoth(), QList({1, 2}));
        // The 202 rounds are the 2 + 200 of the test above. Bob sends every 50 rounds, that is
        // every 5 s.
        for (int i = 0; i < 202; ++i) {
            exchangeFrames(1, 100);
            if (i % 50 == 0)
                send(m_bob, 2); // he is still there
        }
        QCOMPARE(layersOfBoth(), QList({2, 2}));
    }

    void survivesEveryClock() {
        now += 3s;
        // All sent within one millisecond, which gives no intervals to compare.
        for (int i = 0; i < 33; ++i)
            confirm(send(m_ann, 3), i * 1000);
        QCOMPARE(layersOf(m_ann, 3), 3);
        // The difference between these two times does not fit into a qint64, so the manager must
        // not simply subtract them. One layer is lost, not more.
        for (int i = 0; i < 40; ++i) {
            now += 1ms;
            confirm(send(m_ann, 3),
                    i % 2 ? std::numeric_limits<qint64>::max() : std::numeric_limits<qint64>::min());
        }
        QCOMPARE(layersOf(m_ann, 3), 2);
        // No frame with this number was sent, and the manager has to bear the confirmation.
        confirm(SvcVideoFrameEvent(1000, 0, SvcVideoFrame()), 0);
    }

private:
    // Ann's, which the receiver confirms at the given intervals.
    void exchangeFrames(int count, int confirmationInterval) {
        for (int i = 0; i < count; ++i) {
            now += 100ms;
            m_receiverUtcMillis += confirmationInterval;
            confirm(send(m_ann, 3), m_receiverUtcMillis);
        }
    }
    SvcVideoFrameEvent send(const UserSession* sender, int layersCount) {
        return m_manager->makeVideoFrameEvent(sender, frameOf(layersCount));
    }
    // Measuring is not free of effects: it sends a real frame that stays unconfirmed.
    int layersOf(const UserSession* sender, int layersCount) {
        return int(send(sender, layersCount).svcVideoFrame().layers().size());
    }
    void confirm(const SvcVideoFrameEvent& event, qint64 utcMillis) {
        m_manager->onVideoFrameConfirmation(
            SvcVideoFrameEventConfirmationCommand(event.svcVideoFrameEventId(), utcMillis));
    }

    // Has to stay above the two sessions, whose initializers use it.
    ServerFixture m_server;
    const UserSession* const m_ann = m_server.addSession(1);
    const UserSession* const m_bob = m_server.addSession(2);
    std::unique_ptr<SvcVideoQualityManager> m_manager;
    // Carries on from test to test. It starts far from the manager's clock, as the two need not
    // agree.
    qint64 m_receiverUtcMillis = 0;
};

REGISTER_TEST(SvcVideoQualityManagerTest)
#include "SvcVideoQualityManagerTest.moc"
