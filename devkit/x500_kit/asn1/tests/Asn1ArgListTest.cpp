/*
 * Compares written elements with their octets in hex, reads them back, and feeds the reader with
 * forms that this writer doesn't produce and with broken ones. The writing tests take a function
 * per row, so a single test body serves all kinds of elements.
 */
#include "Asn1ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QTest>

#include <functional>

using namespace Qt::StringLiterals;

class Asn1ArgListTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesElements_data() {
        using Write = std::function<void(Asn1ArgList*)>;
        QTest::addColumn<Write>("write");
        QTest::addColumn<QByteArray>("hex");
        const auto row = [](const QByteArray& name, const Write& write, const QByteArray& hex) {
            QTest::newRow(name.constData()) << write << hex;
        };
        row(
            "null", [](auto* list) { list->appendNull(); }, "0500");
        row(
            "true", [](auto* list) { list->appendBool(true); }, "0101ff");
        // Most of these lie where the number of octets changes: 127 fits into one, 128 needs a
        // leading 00 to stay positive, -128 still fits into one and -129 doesn't.
        const std::pair<int, QByteArray> numbers[] = {
            {0, "020100"},         {127, "02017f"},          {128, "02020080"}, {300, "0202012c"},
            {32768, "0203008000"}, {65536, "0203010000"},    {-1, "0201ff"},    {-128, "020180"},
            {-129, "0202ff7f"},    {INT_MAX, "02047fffffff"}};
        // The function is called later, from writesElements(), so it has to hold a copy of the
        // number.
        for (const auto& [number, hex] : numbers)
            row(
                QByteArray::number(number), [number = number](auto* list) { list->appendInteger(number); },
                hex);
        row(
            "enumerated", [](auto* list) { list->appendEnumerated(2); }, "0a0102");
        // The length counts octets, not characters: this one letter takes two in UTF-8.
        row(
            "text", [](auto* list) { list->appendOctetString(u"é"_s); }, "0402c3a9");
        // 31 is the first number that needs a second octet in the tag, here 9f 1f.
        row(
            "simple choice", [](auto* list) { list->appendSimpleChoice(31, u"é"_s); }, "9f1f02c3a9");
        // The sequence is 30 02 with the null element 05 00 inside, the empty set 31 00, and the
        // choice a3 02 with the same null element.
        row(
            "structures",
            [](auto* list) {
                Asn1ArgList inner;
                inner.appendNull();
                list->appendSequence(inner);
                list->appendSet(Asn1ArgList());
                list->appendSequenceChoice(3, inner);
            },
            "300205003100a3020500");
    }

    void writesElements() {
        QFETCH(std::function<void(Asn1ArgList*)>, write);
        Asn1ArgList list;
        write(&list);
        QTEST(list.toByteArray().toHex(), "hex");
    }

    void readsLengthsOfEverySize_data() {
        QTest::addColumn<int>("size");
        QTest::addColumn<QByteArray>("header");
        // 127 is the last length that fits into the first octet itself. The others have 81, 82 and
        // 84 there, for one, two and four octets after it.
        QTest::newRow("short") << 127 << QByteArray("047f");
        QTest::newRow("1 octet") << 200 << QByteArray("0481c8");
        QTest::newRow("2 octets") << 300 << QByteArray("0482012c");
        QTest::newRow("4 octets") << 70'000 << QByteArray("048400011170");
    }

    void readsLengthsOfEverySize() {
        QFETCH(int, size);
        const QByteArray content(size, 'x');
        Asn1ArgList list;
        list.appendOctetString(content);
        // All that stands before the content is the header.
        QTEST(list.toByteArray().first(list.toByteArray().size() - size).toHex(), "header");
        Asn1ArgList read;
        QVERIFY(Asn1ArgList::fromByteArray(list.toByteArray(), &read));
        QByteArray readContent;
        QVERIFY(read.getOctetString(0, &readContent));
        QCOMPARE(readContent, content);
    }

    void readsWhatOthersWrite() {
        // A length of three octets, a number without its sign's octet, and a context-specific element 0.
        Asn1ArgList list;
        // Split up: 04 83 000001 78, then 02 01 ff, then a0 00. fromHex() skips the spaces.
        QVERIFY(Asn1ArgList::fromByteArray(QByteArray::fromHex("04830000017802 01ff a000"), &list));
        QByteArray bytes;
        int number = 0;
        Asn1Tag tag;
        QVERIFY(list.getOctetString(0, &bytes));
        QCOMPARE(bytes, "x");
        QVERIFY(list.getInteger(1, &number));
        QCOMPARE(number, 255);
        QVERIFY(list.getElement(2, &tag, &bytes));
        QCOMPARE(tag.number(), 0u);

        // The element exists but is an integer; the next two indexes lie just outside the list.
        QVERIFY(!list.getEnumerated(1, &number));
        QVERIFY(!list.getInteger(3, &number));
        QVERIFY(!list.getInteger(-1, &number));
    }

    void refusesBrokenElements() {
        // Takes the messages expected below, so that they can be compared and don't clutter the
        // output.
        LogCapture log;
        Asn1ArgList list;
        list.appendNull();
        // In turn: no length, a whole element before a cut one, missing content, a missing octet
        // of the length, a tag number from 128 up, the indefinite form, and a length of five
        // octets.
        for (const char* hex : {"05", "0500 04", "0401", "048201", "9fff00", "0480", "048501 00000000"})
            QVERIFY2(!Asn1ArgList::fromByteArray(QByteArray::fromHex(hex), &list), hex);
        // The null element from before the loop must have survived all the failures. The size is
        // given because the octets contain a 0, which would end the string.
        QCOMPARE(list.toByteArray(), QByteArray("\x05\0", 2));
        // Just the last two rows log something; elements that are cut off are refused silently.
        QCOMPARE(log.take(), QStringList({u"Unsupported Length octets number: 0"_s,
                                          u"Unsupported Length octets number: 5"_s}));
    }
};

REGISTER_TEST(Asn1ArgListTest)
#include "Asn1ArgListTest.moc"
