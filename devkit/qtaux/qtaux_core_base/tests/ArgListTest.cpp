/*
 * Tests a list of typed values and the reader and the map that go with it. Byte strings written
 * out in hex pin down the serialized form, both what is written and what the parser has to refuse.
 * Other tests cover access by index and type, removal, and the text forms, with their shortening
 * and hiding of values. A failed read or parse is expected to leave its target as it was.
 */
#include "ArgList.h"
#include "ArgMap.h"
#include "ArgReader.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class ArgListTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesTheWireForm() {
        ArgList list;
        list.appendInt32(7);
        list.appendBool(true);
        list.appendString(u"\u00e9"_s);
        list.appendInt64List(FlatSet<qint64>{3, 1});
        list.appendSize(QSize(2, -1));
        // A tag byte comes first, then the payload with its numbers in little-endian order. The
        // length of a string counts UTF-8 bytes, so one letter gives 02 00 00 00 c3 a9. The set is
        // written in ascending order, 1 before 3.
        QCOMPARE(list.data().toHex(' '), "06 07 00 00 00 01 01 1a 02 00 00 00 c3 a9 "
                                         "12 02 00 00 00 01 00 00 00 00 00 00 00 03 00 00 00 00 00 00 00 "
                                         "1e 02 00 00 00 ff ff ff ff"_ba);
    }

    void parses_data() {
        QTest::addColumn<QByteArray>("hex");
        QTest::addColumn<int>("size"); // -1: malformed
        QTest::newRow("empty") << ""_ba << 0;
        QTest::newRow("bool") << "0102"_ba << 1;
        QTest::newRow("types without a getter")
            << "03ff 0900000000000000ff 0a00000000 1c0000000000000000"_ba << 4;
        QTest::newRow("empty nested list") << "1600000000"_ba << 1;
        // A count of -1 passes and the bytes stay as they are; a negative length of a string
        // inside the list does not.
        QTest::newRow("string list, negative count") << "1bffffffff"_ba << 1;
        QTest::newRow("short element") << "060102"_ba << -1;
        QTest::newRow("lone tag") << "010106"_ba << -1;
        QTest::newRow("tag without payload") << "00"_ba << -1;
        QTest::newRow("unsupported tag") << "1700000000"_ba << -1;
        QTest::newRow("high tag") << "ff00000000"_ba << -1;
        // The length is -5, and tag and length take 5 bytes: a parser that added it up unchecked
        // would come back to the same tag without end.
        QTest::newRow("negative length that points at itself") << "18fbffffff"_ba << -1;
        // 2147483647 elements of 8 bytes make 17179869176, which would be -8 in 32 bits and slip
        // past a check against the end.
        QTest::newRow("count that overflows 32 bits") << "12ffffff7f"_ba << -1;
        QTest::newRow("string list, negative length") << "1b01000000ffffffff"_ba << -1;
        QTest::newRow("string list, length past the end") << "1b010000000200000061"_ba << -1;
        QTest::newRow("bad nested list") << "160100000006"_ba << -1;
    }
    void parses() {
        QFETCH(QByteArray, hex);
        QFETCH(int, size);
        const QByteArray bytes = QByteArray::fromHex(hex);
        ArgList list;
        // Something to lose: a refused parse must leave this element, a successful one must
        // replace it.
        list.appendInt8(1);
        const ArgList before = list;
        QCOMPARE(ArgList::fromByteArray(bytes, &list), size >= 0);
        QCOMPARE(list.data(), size >= 0 ? bytes : before.data());
        QCOMPARE(list.size(), size >= 0 ? size : 1);
    }

    void refusesDeepNesting() {
        ArgList list;
        // Wraps the list 64 times, which the parser still accepts. One more level is refused.
        for (int depth = 0; depth < 64; ++depth) {
            ArgList outer;
            outer.appendArgList(list);
            list = outer;
        }
        ArgList parsed;
        QVERIFY(ArgList::fromByteArray(list.data(), &parsed));
        ArgList outer;
        outer.appendArgList(list);
        QVERIFY(!ArgList::fromByteArray(outer.data(), &parsed));
    }

    void readsOnlyTheExactType() {
        ArgList list;
        list.appendInt8(-1);
        list.appendStringList({u"a"_s, QString()});
        qint8 small = 0;
        qint16 wide = 5;
        bool flag = false;
        QStringList texts;
        QVERIFY(list.getInt8(0, &small) && small == -1);
        QVERIFY(!list.getInt16(0, &wide) && wide == 5);
        QVERIFY(!list.getBool(0, &flag) && !list.getInt8(-1, &small) && !list.getInt8(2, &small));
        QVERIFY(list.getStringList(1, &texts));
        QCOMPARE(texts, QStringList({u"a"_s, QString()}));
    }

    void removes() {
        ArgList list;
        list.appendInt32(1);
        list.appendString(u"two"_s);
        list.appendInt8(3);
        QVERIFY(list.removeAt(0));
        QVERIFY(list.removeLast());
        QString text;
        QVERIFY(list.getString(0, &text));
        QCOMPARE(text, u"two"_s);
        QVERIFY(list.removeLast() && !list.removeLast());
        QVERIFY(list.data().isEmpty());
    }

    void printsItsElements() {
        ArgList nested;
        nested.appendInt8(-1);
        ArgList list;
        QCOMPARE(list.toString(), u"ArgList[]"_s);
        list.appendInt32(5);
        list.appendBool(true);
        list.appendArgList(nested);
        list.appendInt16List({0, 1, 2, 3, 4, 5, 6});
        list.appendInt64List(QList<qint64>{0, 1, 2, 3, 4, 5, 6, 7});
        list.appendByteArray("\x01\xff"_ba);
        list.appendDouble(0.1234567);
        list.appendStringList({u"a"_s, u"b"_s});
        list.appendSize(QSize(3, 4));
        // Seven elements are printed in full, of eight only the first and last three. Bytes appear
        // as signed numbers, ff as -1, and the double is rounded to six digits.
        QCOMPARE(list.toString(),
                 u"ArgList[Int32:5, Bool:true, ArgList[Int8:-1], Int16List(7)[0, 1, 2, 3, 4, 5, 6], "
                 "Int64List(8)[0, 1, 2 .. 5, 6, 7], ByteArray(2)[1, -1], Double:0.123457, "
                 "StringList[a, b], Size[3, 4]]"_s);
    }

    void hidesSecretsInLogLines() {
        ArgList nested;
        nested.appendString(u"password"_s);
        ArgList list;
        list.appendArgList(nested);
        list.appendByteArray("key"_ba);
        list.appendStringList({u"token"_s});
        QCOMPARE(list.toLogString(ArgList::Secrets::Hidden),
                 u"ArgList[ArgList[String(8)], ByteArray(3), StringList[String(5)]]"_s);
        list.appendString(QString(5000, u'x'));
        QCOMPARE(list.toLogString(ArgList::Secrets::Shown).size(), 4096);
    }

    void cutsLogLinesAnywhere() {
        // Four UTF-16 units in a row, the last two a surrogate pair. The numbers below have one to
        // four digits and shift the text by one unit each, so the cut at 4096 falls at each place
        // in the pattern, also inside the pair.
        const QString wide = u"\u0416\u20ac\U0001F600"_s.repeated(1000);
        for (const qint32 number : {1, 10, 100, 1000}) {
            ArgList list;
            list.appendInt32(number);
            list.appendStringList({wide, wide});
            QCOMPARE(list.toLogString(ArgList::Secrets::Shown), list.toString().first(4096));
        }
    }

    void readerKeepsTheFirstError() {
        ArgList list;
        list.appendInt32(5);
        list.appendString(u"x"_s);
        ArgReader reader(list);
        QCOMPARE(reader.nextInt32(), 5);
        // The string at index 1 is no qint64. From here on the reader gives default values and has
        // no next, though the string itself could be read.
        QCOMPARE(reader.nextInt64(), 0);
        QVERIFY(!reader.hasNext());
        QCOMPARE(reader.nextString(), QString());
        QCOMPARE(reader.nextSize(), QSize(-1, -1));
        QCOMPARE(reader.errorText(), u"Cannot read qint64 by index 1"_s);
        QCOMPARE(ArgReader("\x06"_ba).errorText(), u"Cannot create ArgList from QByteArray"_s);
    }

    void mapRoundTrip() {
        ArgMap map;
        map.insertBool(1, true);
        // Key 1 as an element with tag 04, then tag 18 with a length of 2 around the value's own
        // element, 01 01.
        const QByteArray keyOne = QByteArray::fromHex("04010018020000000101");
        QCOMPARE(map.toByteArray(), keyOne);
        map.insertInt32(1, 7);
        map.insertString(-1, u"first"_s);
        QVERIFY(map.toByteArray().startsWith(QByteArray::fromHex("04ffff")));
        QCOMPARE(map.getBool(1, true), true); // another type gives the default
        QCOMPARE(map.getInt32(1, 0), 7);
        // Replaces the whole map, so key -1 is gone.
        QVERIFY(ArgMap::fromByteArray(keyOne, &map));
        QCOMPARE(map.getString(-1, u"gone"_s), u"gone"_s);
    }

    void mapRefusesMalformedBytes_data() {
        QTest::addColumn<QByteArray>("hex");
        QTest::newRow("odd count") << "040100"_ba;
        QTest::newRow("key of another type") << "0601000000 18020000000101"_ba;
        QTest::newRow("two values") << "040100 1804000000 01010101"_ba;
        QTest::newRow("no value") << "040100 1800000000"_ba;
    }
    void mapRefusesMalformedBytes() {
        QFETCH(QByteArray, hex);
        ArgMap map;
        map.insertBool(9, true);
        QVERIFY(!ArgMap::fromByteArray(QByteArray::fromHex(hex), &map));
        QVERIFY(map.getBool(9, false));
    }

    void mapKeepsTheLaterDuplicate() {
        ArgMap map;
        QVERIFY(ArgMap::fromByteArray(
            QByteArray::fromHex("040300 1805000000 0601000000 040300 1805000000 0602000000"), &map));
        QCOMPARE(map.getInt32(3, 0), 2);
    }
};

REGISTER_TEST(ArgListTest)

#include "ArgListTest.moc"
