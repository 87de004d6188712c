/*
 * Checks text messages with their properties, read timestamps, durations and issue attributes.
 * Properties are stored as a map with numbered keys, and a value that is absent, of the wrong type
 * or unknown falls back on its own without spoiling the others. fullProperties() and fullMap()
 * describe the same content, once through setters and once as stored entries, and several tests
 * rest on their agreement. The last tests cover null messages and copies that must change
 * independently.
 */
#include "TextMessage.h"

#include "ArgMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {

// Readers and assignees are deliberately given in descending order, because the stored form and
// the text have to list them in ascending order.
TextMessageProperties fullProperties() {
    TextMessageProperties properties;
    properties.setPriority(TextMessagePriority::Critical);
    properties.setLastEditedUtcMillis(77);
    properties.mutableTextMessageReadTimestamps().insert(5, 1500);
    properties.mutableTextMessageReadTimestamps().insert(3, 1000);
    properties.setIssueType(IssueType::Bug);
    properties.setIssueStatus(IssueStatus::Declined);
    properties.setIssueAssignees({9, 4});
    properties.setDateTimeDuration({1000, 3600000});
    properties.setRepliedToTextMessageId(12);
    properties.mutableTextMessageUserReactions().insertReaction({u"👍"_s, 3, 1100});
    return properties;
}

// The keys and the width of each number are the stored format. A change here means that properties
// already stored are no longer read as before.
ArgMap fullMap() {
    ArgMap map;
    map.insertInt8(1, 1);
    map.insertInt64(2, 77);
    // Sixteen bytes per reader, the user followed by the time. User 3 comes before user 5 although
    // fullProperties() inserts 5 first.
    map.insertByteArray(3, QByteArray::fromHex("0300000000000000e803000000000000"
                                               "0500000000000000dc05000000000000"));
    map.insertInt8(4, 3);
    map.insertInt8(5, 7);
    map.insertInt64List(6, {4, 9});
    map.insertByteArray(7, QByteArray::fromHex("e80300000000000080ee360000000000"));
    map.insertInt64(8, 12);
    ArgList reactions;
    reactions.appendInt32(1);
    reactions.appendString(u"👍"_s);
    reactions.appendInt32(1);
    reactions.appendInt64(3);
    reactions.appendInt64(1100);
    map.insertByteArray(9, reactions.data());
    return map;
}

} // namespace

class TextMessageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // An unknown number gives the fallback of its own type and one message. The fallback need not
    // be the value numbered 0: for the priority, 0 is Blocker but the fallback is Normal.
    void issueAttributesHaveTheirOwnFallbacks() {
        LogCapture log;
        QVERIFY(IssueStatus::fromInt(6) == IssueStatus::Backlog);
        QVERIFY(IssueType::fromInt(8) == IssueType::Task);
        QVERIFY(TextMessagePriority::fromInt(-1) == TextMessagePriority::Normal);
        QVERIFY(TextMessageType::fromInt(1) == TextMessageType::Regular);
        QVERIFY(TextMarkupType::fromInt(0) == TextMarkupType::TextPlain);
        QCOMPARE(log.take(),
                 QStringList({u"Unexpected value: 6"_s, u"Unexpected value: 8"_s, u"Unexpected value: -1"_s,
                              u"Unexpected value: 1"_s, u"Unexpected value: 0"_s}));
        // Valid numbers are not consecutive, as 1 is unknown and 256 is Issue, so a range check
        // cannot replace the lookup. Likewise there are six issue statuses, yet 6 is unknown and
        // Declined is stored as 7.
        QVERIFY(TextMessageType::fromInt(256) == TextMessageType::Issue);
        QVERIFY(TextMessagePriority::fromInt(0) == TextMessagePriority::Blocker);
        QCOMPARE(IssueStatus::all().size(), 6);
        QVERIFY(log.take().isEmpty());
    }

    void propertiesKeepTheirBytes() {
        const TextMessageProperties properties = fullProperties();
        // Compared as hexadecimal text so that a failure shows readable bytes.
        QCOMPARE(properties.toByteArray().toHex(), fullMap().toByteArray().toHex());
        QVERIFY(TextMessageProperties::fromByteArray(properties.toByteArray()) == properties);

        const TextMessageProperties defaults;
        QVERIFY(TextMessageProperties::fromByteArray(defaults.toByteArray()) == defaults);
        QVERIFY(TextMessageProperties::fromByteArray({}) == defaults);
        // A map that is cut off gives the defaults, just as empty input does.
        QVERIFY(TextMessageProperties::fromByteArray("\x04\x01"_ba) == defaults);
        // Guards the checks above against a comparison that calls everything equal.
        QVERIFY(!(defaults == properties));
    }

    // Every cut and every changed byte must read as it does through the general map.
    void damagedPropertiesReadLikeAnyMap() {
        const QByteArray bytes = fullMap().toByteArray();
        LogCapture log;
        // The result of reading the map is ignored on purpose: whatever it holds after a failure
        // is the reference. The fallbacks passed to its getters, 0, -1 and empty lists, have to
        // match the defaults of the properties.
        const auto compare = [](const QByteArray& damaged) {
            ArgMap map;
            ArgMap::fromByteArray(damaged, &map);
            const TextMessageProperties properties = TextMessageProperties::fromByteArray(damaged);
            const QByteArray readTimes = map.getByteArray(3, QByteArray());
            QCOMPARE(properties.lastEditedUtcMillis(), map.getInt64(2, qint64(0)));
            QCOMPARE(properties.repliedToTextMessageId(), map.getInt64(8, qint64(-1)));
            // The map keeps the list as it was stored, while the properties keep a set, so the
            // list has to become a set before the two can be compared.
            QVERIFY(properties.issueAssignees() == FlatSet<qint64>(map.getInt64List(6, QList<qint64>())));
            QVERIFY(properties.textMessageReadTimestamps() ==
                    TextMessageReadTimestamps::fromByteArray(readTimes));
            // extractTextMessageReadTimestamps() and isReadBy() answer from the stored bytes
            // without building the properties. They must agree with the full reading even on
            // damaged input.
            QVERIFY(properties.textMessageReadTimestamps() ==
                    TextMessageProperties::extractTextMessageReadTimestamps(damaged));
            QCOMPARE(TextMessageProperties::isReadBy(damaged, 5),
                     properties.textMessageReadTimestamps().contains(5));
        };
        // Each position gives seven inputs: the bytes cut off before it, and six copies with only
        // this byte replaced. A replacement may equal the original byte, in which case intact data
        // is compared.
        for (qsizetype i = 0; i < bytes.size(); ++i) {
            compare(bytes.left(i));
            for (const char value : {'\0', '\x04', '\x12', '\x18', '\x7f', '\xff'}) {
                QByteArray changed = bytes;
                changed[i] = value;
                compare(changed);
            }
            // A failed QCOMPARE or QVERIFY inside the lambda returns only from the lambda. Without
            // this check the loop would go on and report failures for the remaining positions.
            if (QTest::currentTestFailed())
                return;
        }
    }

    void incompletePropertiesFallBackValueByValue() {
        ArgMap map;
        // Priority is stored in 8 bits, so the 32-bit entry is ignored without a message. If its 0
        // were accepted, the result would be Blocker and not Normal.
        map.insertInt32(1, 0);
        map.insertInt8(4, 9);
        // The assignees form a set: the second 7 disappears and the rest is sorted, giving 3 and
        // 7.
        map.insertInt64List(6, {7, 3, 7});
        // An unknown key is skipped silently, so properties with additional entries remain
        // readable.
        map.insertString(20, u"of a later version"_s);
        LogCapture log;
        const TextMessageProperties properties = TextMessageProperties::fromByteArray(map.toByteArray());
        QCOMPARE(log.take(), QStringList(u"Unexpected value: 9"_s));
        QVERIFY(properties.priority() == TextMessagePriority::Normal);
        QVERIFY(properties.issueType() == IssueType::Task);
        QCOMPARE(properties.issueAssignees().list(), QList<qint64>({3, 7}));
        QCOMPARE(properties.repliedToTextMessageId(), -1);
    }

    void readTimestamps() {
        TextMessageReadTimestamps timestamps;
        QCOMPARE(timestamps.toString(), u"TextMessageReadTimestamps[]"_s);
        timestamps.insert(5, 1);
        timestamps.insert(3, 1000);
        // A user has one timestamp, and inserting again replaces it: 5 ends with 1500, not 1.
        timestamps.insert(5, 1500);
        QCOMPARE(timestamps.toString(), u"TextMessageReadTimestamps[3:1000, 5:1500]"_s);
        QCOMPARE(timestamps.userIds(), QList<qint64>({3, 5}));
        QVERIFY(timestamps.contains(5) && !timestamps.contains(4));

        TextMessageReadTimestamps other;
        other.insert(5, 1);
        other.insert(4, 2);
        // Entries are read one after another and the last one for a user wins, even with an
        // earlier time, so 5 falls from 1500 to 1. The three bytes at the end are too few for an
        // entry and are ignored.
        const QByteArray bytes = timestamps.toByteArray() + other.toByteArray() + "\x01\x02\x03"_ba;
        QCOMPARE(TextMessageReadTimestamps::fromByteArray(bytes).toString(),
                 u"TextMessageReadTimestamps[3:1000, 4:2, 5:1]"_s);
    }

    void dateTimeDuration() {
        // Zero is a real duration at the start of the epoch and is written as 16 zero bytes. Null
        // is written as no bytes, so the two remain distinct when stored.
        const DateTimeDuration zero(0, 0);
        QCOMPARE(zero.toByteArray(), QByteArray(16, '\0'));
        QVERIFY(DateTimeDuration::fromByteArray(zero.toByteArray()) == zero);
        QVERIFY(!(zero == DateTimeDuration()));
        QVERIFY(DateTimeDuration().toByteArray().isEmpty());
        QCOMPARE(DateTimeDuration().toDebugString(), u"DateTimeDuration[Null]"_s);
        // The text is in local time, so it is computed here rather than written out, which would
        // tie the test to one time zone.
        const QString start = QDateTime::fromMSecsSinceEpoch(1000).toString(Qt::TextDate);
        QCOMPARE(
            DateTimeDuration(1000, 5).toDebugString(),
            QString("DateTimeDuration[m_dateTimeUtcMillis=1000 ("_L1 + start + "), m_durationMillis=5]"_L1));

        LogCapture log;
        QVERIFY(DateTimeDuration::fromByteArray({}).isNull());
        QVERIFY(log.take().isEmpty());
        // Any bytes at all must be exactly 16 long. One more gives null and a message, while empty
        // input gives null silently.
        QVERIFY(DateTimeDuration::fromByteArray(QByteArray(17, '\0')).isNull());
        QCOMPARE(log.take(), QStringList(u"Wrong serializedForm.length() 17"_s));
    }

    void nullAndGivenRecords() {
        const TextMessage null;
        QVERIFY(null.isNull());
        QVERIFY(null.text().isNull());
        QCOMPARE(null.toString(), u"QString TextMessage[Null]"_s);

        // Zeros in all ids do not make a message null, and the parent -1 marks a message that is
        // no comment.
        const TextMessage zero(0, 0, 0, -1, {}, {}, QString(), {}, 0, 0);
        QVERIFY(!zero.isNull() && !zero.isComment() && !(zero == null));

        const TextMessage message(1, 2, 3, 4, TextMessageType::Issue, TextMarkupType::TextHtml, u"a, b"_s,
                                  fullProperties(), 5, 6);
        QVERIFY(message.isComment());
        QCOMPARE(
            message.toString(),
            QString("QString TextMessage[m_textMessageId=1, m_userId=2, m_roomId=3, "
                    "m_parentTextMessageId=4, m_textMessageType.name()=Issue, "
                    "m_textMarkupType.name()=TextHtml, m_text=a, b, m_properties="
                    "QString TextMessageProperties[m_priority.name()=Critical, m_lastEditedUtcMillis=77, "
                    "m_textMessageReadTimestamps=TextMessageReadTimestamps[3:1000, 5:1500], "
                    "m_issueType.name()=Bug, m_issueStatus.name()=Declined, m_issueAssignees={4,9}, "
                    "m_dateTimeDuration.toDebugString()="_L1 +
                    fullProperties().dateTimeDuration().toDebugString() +
                    ", m_repliedToTextMessageId=12], m_createdUtcMillis=5, "
                    "m_lastModifiedUtcMillis=6]"_L1));
    }

    void changesReachOneCopyOnly() {
        const TextMessage stored(1, 2, 3, 0, {}, {}, u"text"_s, fullProperties(), 5, 6);
        TextMessage copy = stored;
        // The mutable accessors reach through two levels of the message, and on both the copy must
        // part from the stored one before it changes.
        copy.mutableProperties().mutableTextMessageUserReactions().removeUserReaction(3);
        QVERIFY(!(copy == stored));
        // This comparison leaves the properties out, so it still holds after the reaction has been
        // removed.
        QVERIFY(TextMessage::isEqualByDatabaseKeysAndParent(copy, stored));

        // Clears the timestamps of all readers and enters user 7 alone, with the new modification
        // time as the time of reading. The exact time comes from the clock, so it is only required
        // to exceed the old value 6.
        copy.makeUnread(7);
        QVERIFY(copy.lastModifiedUtcMillis() > 6);
        QCOMPARE(copy.properties().textMessageReadTimestamps().toString(),
                 u"TextMessageReadTimestamps[7:%1]"_s.arg(copy.lastModifiedUtcMillis()));
        QCOMPARE(stored.properties().textMessageReadTimestamps().userIds(), QList<qint64>({3, 5}));
    }
};

REGISTER_TEST(TextMessageTest)

#include "TextMessageTest.moc"
