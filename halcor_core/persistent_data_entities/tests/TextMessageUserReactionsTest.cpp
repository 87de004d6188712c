/*
 * Checks how reactions to one text message are grouped by reaction text, changed by toggling and
 * carried through bytes. The tests look at the object through summary(), which flattens its groups
 * into one line, so a single comparison covers both membership and order. Reading is expected to
 * bring users into order, to drop unusable ones and to give up entirely on incomplete bytes.
 */
#include "TextMessageUserReactions.h"

#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// Each group as its text and its users: "A:1,3 B:2".
QString summary(const TextMessageUserReactions& reactions) {
    QStringList groups;
    for (const TextMessageUserReactionList& group : reactions.groups()) {
        QStringList userIds;
        for (const TextMessageUserReaction& reaction : group.reactions())
            userIds.append(QString::number(reaction.userId));
        groups.append(QString(group.reactionUnicodeText() + u':' + userIds.join(u',')));
    }
    return groups.join(u' ');
}

} // namespace

class TextMessageUserReactionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void togglingKeepsOneReactionPerUser() {
        TextMessageUserReactions reactions;
        // Inserted as B:2 A:3,1, so the comparison after adjust() fails unless both groups and
        // users were reordered.
        reactions.insertReaction({u"B"_s, 2, 20});
        reactions.insertReaction({u"A"_s, 3, 30});
        reactions.insertReaction({u"A"_s, 1, 10});
        reactions.adjust();
        QCOMPARE(summary(reactions), u"A:1,3 B:2"_s);

        // User 2 leaves B, whose group vanishes once empty, and joins A at the end, because
        // toggling does not sort again.
        reactions.toggleUserReaction(2, u"A"_s);
        QCOMPARE(summary(reactions), u"A:1,3,2"_s);
        reactions.toggleUserReaction(1, u"A"_s);
        QCOMPARE(summary(reactions), u"A:3,2"_s);
        // An empty text just withdraws user 3's reaction, which is why the later removal returns
        // false; user -1 is ignored.
        reactions.toggleUserReaction(3, QString());
        reactions.toggleUserReaction(-1, u"A"_s);
        QVERIFY(!reactions.removeUserReaction(3));
        QCOMPARE(summary(reactions), u"A:2"_s);
    }

    void bytes() {
        QVERIFY(TextMessageUserReactions().toByteArray().isEmpty());

        ArgList args;
        args.appendInt32(2);
        args.appendString(u"A"_s);
        // The count covers user -5 too, so the reader must consume that pair before dropping it.
        args.appendInt32(3);
        for (const qint64 number : {3, 30, 1, 10, -5, 20}) // user -5 is none
            args.appendInt64(number);
        args.appendString(u"B"_s);
        args.appendInt32(1);
        args.appendInt64(2);
        args.appendInt64(20);
        const auto reactions = TextMessageUserReactions::fromByteArray(args.data());
        QCOMPARE(summary(reactions), u"A:1,3 B:2"_s);
        QVERIFY(TextMessageUserReactions::fromByteArray(reactions.toByteArray()) == reactions);

        LogCapture log;
        // Without the last number even the complete group A is discarded, with one log line; empty
        // bytes are a normal empty value and log nothing.
        args.removeLast();
        QVERIFY(TextMessageUserReactions::fromByteArray(args.data()).groups().isEmpty());
        QCOMPARE(log.take().size(), 1);
        QVERIFY(TextMessageUserReactions::fromByteArray({}).groups().isEmpty());
        QVERIFY(log.take().isEmpty());
    }
};

REGISTER_TEST(TextMessageUserReactionsTest)

#include "TextMessageUserReactionsTest.moc"
