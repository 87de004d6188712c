/*
 * Checks how a TurnQueue with 100 turns shares them out when one network floods it. The add lambda
 * queues requests whose callbacks note their owner in started or refused, and deleting an owner
 * ends its turn or its wait.
 */
#include "TurnQueue.h"
#include "TestRegistry.h"

#include <QTest>

using namespace network_message_processor_impl;

class TurnQueueTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void letsNoNetworkKeepTheOthersOut() {
        QObject parent;
        TurnQueue queue(100, &parent);
        QObjectList started, refused;
        const auto add = [&](NetworkId network, qsizetype requestSize = 0) {
            auto* owner = new QObject(&parent);
            queue.add({.owner = owner,
                       .requestSize = requestSize,
                       .start = [&started, owner] { started.append(owner); },
                       .refuse = [&refused, owner] { refused.append(owner); }},
                      network);
            return owner;
        };
        QObjectList flood;
        // The first 100 start at once and the other 10'000 wait, with nobody refused yet.
        for (int count = 0; count < 10'100; ++count)
            flood.append(add(1));
        QCOMPARE(started, flood.first(100));
        QVERIFY(refused.isEmpty());
        // Network 2 gets its place at the cost of network 1, whose newest request is refused
        // instead.
        QObject* other = add(2);
        QObject* late = add(1);
        QObject* large = add(3, 5000);
        QCOMPARE(refused, QObjectList({flood.constLast(), late, large}));

        delete flood.takeAt(5000); // which nobody has waited for
        QCoreApplication::processEvents();
        QCOMPARE(started.size(), 100);
        // Both were running, so two turns come free, and one must go to network 2 although
        // thousands from network 1 have waited longer.
        delete flood.takeFirst();
        delete flood.takeFirst();
        QCoreApplication::processEvents();
        QCOMPARE(started.size(), 102);
        QVERIFY(started.contains(other));
    }
};

REGISTER_TEST(TurnQueueTest)
#include "TurnQueueTest.moc"
