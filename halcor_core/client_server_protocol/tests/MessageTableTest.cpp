/*
 * Checks the network messages against a text table that gives each message's number, class name
 * and ordered elements. The table is parsed once into layouts, and the data-driven tests run once
 * per layout. From a layout the helpers build argument lists that are complete, cut short, too
 * long or wrongly typed, and the tests pass these through the message reader and compare what is
 * written back. Sample values depend on an element's position, so the builders and the
 * expectations must agree on that numbering.
 */
#include "MessageTable.h"
#include "Hex.h"
#include "LogCapture.h"
#include "MessageCatalogue.h"
#include "TestRegistry.h"

#include <QRegularExpression>
#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

struct Element {
    QString name;
    QString type;
    // Null and empty differ here: bytes without angle brackets get filler as their sample, while
    // bytes with empty brackets are looked up as a record and get an empty array.
    QString record; // null for other bytes
    // Only the boolean and signed integer types use this; appendUnread ignores it for the others.
    QString value;  // in place of zero or empty
    bool isForgiving = false;
};

struct Layout {
    int number = 0;
    QString className;
    QList<Element> elements;
    // Ascending, since elements are parsed in order, so the first entry is also the number of
    // elements that a peer must send.
    QList<qsizetype> shorterSizes; // that older peers send
    // The message is written uncompressed however long its arguments are.
    bool isPlain = false;
    // The last element counts only when the list has exactly the full length; with a surplus
    // element it is expected to take its unread value.
    bool isExact = false;
    // Index of the first element of the repeated group, or -1 when nothing repeats.
    qsizetype repeatedFrom = -1;
};

// Expects the number and the class name as the first two words; what follows is either the word
// "plain" or an element. An unreadable element aborts the whole run, so a typing error in the
// table cannot quietly drop a check.
Layout parseLayout(const QStringList& words) {
    // For example, "[limit:Int32?=-1]" captures the bracket, "limit", "Int32", the question mark
    // and "-1", with no record. The closing bracket and a trailing star are accepted but not
    // captured, so only the opening bracket carries meaning here.
    static const QRegularExpression pattern(
        u"^([\\[{(]?)([\\w.]+):(\\w+)(?:<(\\w*)>)?(\\?)?(?:=(-?\\w+))?[\\]})]?\\*?$"_s);
    Layout layout;
    layout.number = words.at(0).toInt();
    layout.className = words.at(1);
    for (const QString& word : words.sliced(2)) {
        if (word == "plain"_L1) {
            layout.isPlain = true;
            continue;
        }
        const QRegularExpressionMatch match = pattern.match(word);
        if (!match.hasMatch())
            qFatal("unreadable element %s", qPrintable(word));
        const QString bracket = match.captured(1);
        // The size is taken before the element is appended, so a bracket on the fourth element
        // records 3: a peer may stop after three elements.
        if (bracket == u'[' || bracket == u'{')
            layout.shorterSizes.append(layout.elements.size());
        layout.isExact |= bracket == u'{';
        if (bracket == u'(')
            layout.repeatedFrom = layout.elements.size();
        layout.elements.append({match.captured(2), match.captured(3),
                                match.hasCaptured(4) ? match.captured(4) : QString(), match.captured(6),
                                match.hasCaptured(5)});
    }
    return layout;
}

const QList<Layout>& layouts() {
    static const QList<Layout> list = [] {
        QList<Layout> layouts;
        // The lookahead splits only at line breaks followed by a digit and keeps that digit. A row
        // may therefore continue on further lines as long as these don't start with a digit;
        // simplified() later joins them with single spaces.
        const QStringList rows =
            QString::fromLatin1(messageTable).split(QRegularExpression(u"\\n(?=\\d)"_s), Qt::SkipEmptyParts);
        for (const QString& row : rows)
            layouts.append(parseLayout(row.simplified().split(u' ')));
        return layouts;
    }();
    // The list never changes after its first use, so tests can refer to a layout by row index and
    // hold references to it.
    return list;
}

QByteArray serverHealth() {
    ArgList args;
    for (int i = 0; i < 8; ++i)
        args.appendInt64(i);
    for (int i = 0; i < 3; ++i)
        args.appendDouble(i);
    for (int i = 0; i < 4; ++i)
        args.appendInt32(i);
    args.appendInt64(8);
    return args.data();
}

// The records that are not written as empty bytes when they are null.
const QMap<QString, QByteArray>& recordSamples() {
    // A record not listed here gets an empty array as its sample, so a new record whose null form
    // is not empty bytes needs an entry.
    static const QMap<QString, QByteArray> samples{
        {u"CommentCounts"_s, hex("0601000000 080900000000000000 0602000000")},
        {u"DateTimeDuration"_s, hex("0100000000000000 0200000000000000")},
        {u"HalcorServerHealth"_s, serverHealth()},
        {u"ResponseError"_s, hex("0201 1a020000006e6f")},
        {u"ServerPushNotificationOptions"_s, hex("0101 0100 0101 0100 1800000000 1800000000")},
        {u"SmtpServerOptions"_s,
         hex("1a0100000061 055000 1a0100000062 1a0100000063 1a0100000064 1a0100000065 0101 0100")},
        {u"UserSelfRegistrationOptions"_s, hex("0101 0101")},
        {u"UserSessionDiagnosticSettings"_s, hex("0101 0100 0101")},
    };
    return samples;
}

// An age excludes the time range that follows it. Numbers and texts differ from place to place; long enough
// in sum to be worth compressing.
void appendSample(ArgList* args, const Element& element) {
    // The number of elements already in the list, which is the index of the one being added. The
    // element at index 3 gets 103 if it is an Int32, and a text starting with 103 if it is a
    // String. valuesReachTheirMembers relies on this.
    const int place = int(args->size());
    const QString& type = element.type;
    if (type == "Bool"_L1)
        args->appendBool(true);
    else if (type == "Int8"_L1)
        args->appendInt8(1);
    else if (type == "Int16"_L1)
        args->appendInt16(256);
    else if (type == "UInt16"_L1)
        args->appendUInt16(quint16(100 + place));
    else if (type == "Int32"_L1)
        args->appendInt32(element.name == "entryCount"_L1 ? 1 : 100 + place);
    else if (type == "Int64"_L1)
        args->appendInt64(element.name == "topLevelTextMessageAgeInMillis"_L1 ? -1 : 100 + place);
    else if (type == "String"_L1)
        args->appendString(QString::number(100 + place) + QString(300, u'x'));
    else if (type == "StringList"_L1)
        args->appendStringList({u"a"_s, u"b"_s});
    else if (type == "Int16List"_L1)
        args->appendInt16List({1, 2});
    else if (type == "Int64List"_L1)
        args->appendInt64List(QList<qint64>{100 + place, 200 + place});
    else if (type == "ByteArray"_L1 && element.record.isNull())
        args->appendByteArray(QByteArray(300, char('a' + place)));
    else
        args->appendByteArray(recordSamples().value(element.record));
}

// Takes only the first elements, as a peer that stops early would send them; size must not exceed
// the number of elements.
ArgList sampleOf(const Layout& layout, qsizetype size) {
    ArgList args;
    for (const Element& element : layout.elements.first(size))
        appendSample(&args, element);
    return args;
}
ArgList sampleOf(const Layout& layout) {
    return sampleOf(layout, layout.elements.size());
}

// Replaces one element and keeps the list's length, so a refusal comes from the type and not from
// a missing element. Later elements keep their usual sample values because their positions don't
// shift.
ArgList withWrongType(const Layout& layout, qsizetype index) {
    ArgList args = sampleOf(layout, index);
    if (layout.elements.at(index).type == "String"_L1)
        args.appendInt32(1);
    else
        args.appendString(u"x"_s);
    for (const Element& element : layout.elements.sliced(index + 1))
        appendSample(&args, element);
    return args;
}

// Appends what a message is expected to write for an element that it did not receive: the value
// given in the table, or else zero, false or empty. An Int64 with "=-1" gives -1; without a value
// the conversion yields 0.
void appendUnread(ArgList* args, const Element& element) {
    const QString& type = element.type;
    if (type == "Bool"_L1)
        args->appendBool(element.value == "true"_L1);
    else if (type == "Int8"_L1)
        args->appendInt8(qint8(element.value.toInt()));
    else if (type == "Int16"_L1)
        args->appendInt16(qint16(element.value.toInt()));
    else if (type == "UInt16"_L1)
        args->appendUInt16(0);
    else if (type == "Int32"_L1)
        args->appendInt32(element.value.toInt());
    else if (type == "Int64"_L1)
        args->appendInt64(element.value.toLongLong());
    else if (type == "String"_L1)
        args->appendString(QString());
    else if (type == "StringList"_L1)
        args->appendStringList({});
    else if (type == "Int16List"_L1)
        args->appendInt16List({});
    else if (type == "Int64List"_L1)
        args->appendInt64List(QList<qint64>());
    else
        args->appendByteArray(QByteArray());
}

// Each element with its tag; of records only the tag, because theirs have more than one valid form.
QByteArrayList comparable(const Layout& layout, const ArgList& args) {
    QByteArrayList elements;
    for (qint64 i = 0; i < args.size(); ++i) {
        // Each round cuts a copy down to the element at index i, first from the back and then from
        // the front, so that data() holds just that element with its tag. Comparing element by
        // element also lets a failure show the index that differs.
        ArgList element = args;
        while (element.size() > i + 1)
            element.removeLast();
        while (element.size() > 1)
            element.removeAt(0);
        const bool isRecord = i < layout.elements.size() && !layout.elements.at(i).record.isEmpty();
        elements.append(isRecord ? element.data().first(1) : element.data());
    }
    return elements;
}

// Two bytes with the low one first, whatever the host's byte order: 0x7f00 becomes 00 7f.
QByteArray numberBytes(int number) {
    QByteArray bytes(2, Qt::Uninitialized);
    qToLittleEndian(quint16(number), bytes.data());
    return bytes;
}

// Goes through the uncompressed wire form, the number followed by the arguments. The result is
// null when the message refuses the arguments, and the tests use that as their signal.
std::unique_ptr<NetworkMessage> read(const Layout& layout, const ArgList& args) {
    return std::unique_ptr<NetworkMessage>(
        NetworkMessage::createFromByteArray(numberBytes(layout.number) + args.data()));
}

} // namespace

class MessageTableTest : public QObject {
    Q_OBJECT

    static void addRows() {
        // Only the index is passed as test data, which spares registering Layout as a meta type.
        QTest::addColumn<int>("row");
        for (int row = 0; row < layouts().size(); ++row)
            QTest::newRow(qPrintable(layouts().at(row).className)) << row;
    }

private Q_SLOTS:
    void namesEveryMessage() {
        // These two numbers are in the list of types but stand for no message of their own, so
        // they count as covered from the start.
        FlatSet<qint16> numbers{NetworkMessageType::Unknown,
                                NetworkMessageType::NetworkMessageWithCompressedArgsDataMark};
        for (const Layout& layout : layouts()) {
            QCOMPARE(NetworkMessageType::fromInt(layout.number).name(), layout.className);
            numbers.insert(qint16(layout.number));
        }
        // The loop above checks that the table's names are right; this one finds a message type
        // that was added without a row.
        for (const qint16 number : NetworkMessageType::all())
            QVERIFY2(numbers.contains(number), qPrintable(NetworkMessageType::fromInt(number).name() +
                                                          " has no row in MessageTable.h"_L1));
    }

    void readsBackWhatItWrites_data() { addRows(); }
    void readsBackWhatItWrites() {
        QFETCH(int, row);
        const Layout& layout = layouts().at(row);
        const ArgList args = sampleOf(layout);
        const auto message = read(layout, args);
        QVERIFY(message);
        QCOMPARE(message->type().value(), layout.number);
        QCOMPARE(message->isRequest(), layout.className.endsWith("Request"_L1));
        QCOMPARE(message->isResponse(), layout.className.endsWith("Response"_L1));
        QCOMPARE(comparable(layout, message->toArgs()), comparable(layout, args));

        const QByteArray compressed = message->toByteArray(true);
        // Compression starts above 256 bytes, so exactly 256 stay uncompressed. A single String
        // sample, with 303 characters, is enough to cross the limit.
        const bool isCompressed = message->toArgs().data().size() > 256 && !layout.isPlain;
        QCOMPARE(compressed.startsWith(numberBytes(0x7f00)), isCompressed);
        // The second form is built by hand: the mark, the real number, then the compressed
        // arguments. It is tried for short and plain messages too, so reading must accept
        // compression even where writing does not use it.
        for (const QByteArray& bytes :
             {compressed, numberBytes(0x7f00) + numberBytes(layout.number) + qCompress(args.data())}) {
            const std::unique_ptr<NetworkMessage> copy(NetworkMessage::createFromByteArray(bytes));
            QVERIFY(copy);
            QCOMPARE(copy->toString(), message->toString());
        }
        const std::unique_ptr<NetworkMessage> clone(message->clone());
        QCOMPARE(clone->toString(), message->toString());
    }

    // Catches two elements of one type in the wrong order.
    void valuesReachTheirMembers_data() { addRows(); }
    void valuesReachTheirMembers() {
        QFETCH(int, row);
        const Layout& layout = layouts().at(row);
        const auto message = read(layout, sampleOf(layout));
        QVERIFY(message);
        const QString text = message->toString();
        for (qsizetype i = 0; i < layout.elements.size(); ++i) {
            // Finds the member in the text as name, m_name or name(), followed by a three-digit
            // number starting with 1. This holds for up to 100 elements. Members printed
            // differently, or whose sample is not of that form, are passed over without failing.
            const QRegularExpression member(u"\\b(?:m_)?%1(?:\\(\\))?=(1\\d\\d)"_s.arg(
                QRegularExpression::escape(layout.elements.at(i).name)));
            const QRegularExpressionMatch match = member.match(text);
            if (match.hasMatch())
                QCOMPARE(match.captured(1).toInt(), 100 + i);
        }
    }

    void refusesWrongElements_data() { addRows(); }
    void refusesWrongElements() {
        QFETCH(int, row);
        const Layout& layout = layouts().at(row);
        LogCapture log;
        // With shorter sizes 3 and 4, lists of 0, 1 and 2 elements must be refused, while a list
        // of 3 is valid and is left to listsOfOtherPeers.
        const qsizetype requiredSize = layout.shorterSizes.value(0, layout.elements.size());
        for (qsizetype i = 0; i < layout.elements.size(); ++i) {
            const Element& element = layout.elements.at(i);
            const bool isForgiving = element.isForgiving || element.type == "Any"_L1;
            const auto message = read(layout, withWrongType(layout, i));
            QVERIFY2(bool(message) == isForgiving, qPrintable(element.name));
            // A list that ends right before the repeated group is not checked, as it may simply
            // hold no repetition.
            if (i < requiredSize && i != layout.repeatedFrom && element.type != "Any"_L1)
                QVERIFY2(bool(read(layout, sampleOf(layout, i))) == element.isForgiving,
                         qPrintable(element.name));
        }
    }

    void listsOfOtherPeers_data() { addRows(); }
    void listsOfOtherPeers() {
        QFETCH(int, row);
        const Layout& layout = layouts().at(row);
        for (qsizetype size : layout.shorterSizes) {
            const auto message = read(layout, sampleOf(layout, size));
            QVERIFY(message);
            // What was sent must come back unchanged, and the elements left out must appear with
            // their unread values.
            ArgList expected = sampleOf(layout, size);
            for (const Element& element : layout.elements.sliced(size))
                appendUnread(&expected, element);
            QCOMPARE(comparable(layout, message->toArgs()), comparable(layout, expected));
        }

        // Surplus elements after a repeated group could be taken for another repetition, so the
        // test with a longer list does not apply.
        if (layout.repeatedFrom >= 0)
            return;
        ArgList longer = sampleOf(layout);
        // Stands for an element that a newer peer adds at the end. It must not make reading fail,
        // and it must not be written back.
        longer.appendSize(QSize(1, 1));
        const auto message = read(layout, longer);
        QVERIFY(message);
        ArgList expected = sampleOf(layout);
        if (layout.isExact) {
            expected.removeLast();
            appendUnread(&expected, layout.elements.last());
        }
        QCOMPARE(comparable(layout, message->toArgs()), comparable(layout, expected));
    }

    void nullForms_data() { addRows(); }
    void nullForms() {
        QFETCH(int, row);
        const Layout& layout = layouts().at(row);
        // For these layouts an empty list is valid or tolerated, so it would not produce a null
        // message.
        if (layout.elements.isEmpty() || layout.elements.first().isForgiving)
            return;
        LogCapture log;
        // Calls the type's own read operation, which returns a null message object that still
        // knows its type, whereas createFromByteArray gives no object for refused arguments.
        const std::unique_ptr<NetworkMessage> message(
            messageOperations(NetworkMessageType::fromInt(layout.number))->read(ArgList()));
        QVERIFY(message->isNull());
        QCOMPARE(message->type().value(), layout.number);
        QVERIFY(std::unique_ptr<NetworkMessage>(message->clone())->isNull());

        // Compares only the elements that are always present, leaving out the repeated group or
        // the elements that older peers omit.
        const qsizetype size = layout.repeatedFrom >= 0
                                   ? layout.repeatedFrom
                                   : layout.shorterSizes.value(0, layout.elements.size());
        ArgList expected;
        for (const Element& element : layout.elements.first(size))
            appendUnread(&expected, element);
        QCOMPARE(comparable(layout, message->toArgs()).first(size), comparable(layout, expected));
    }
};

// The include below is needed because a class with Q_OBJECT is defined in this source file and not
// in a header.
REGISTER_TEST(MessageTableTest)
#include "MessageTableTest.moc"
