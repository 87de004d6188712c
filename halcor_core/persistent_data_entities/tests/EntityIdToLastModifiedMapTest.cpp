/*
 * Checks how a map of ids and modification times is cut into pages with checksums, and how it is
 * narrowed to ranges and lists of ids. The expected page checksums are worked out from raw bytes,
 * so a change of byte order, number width or sorting makes them fail.
 */
#include "EntityIdToLastModifiedMap.h"

#include "TestRegistry.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace {

QByteArray sha1(const QByteArray& bytes) {
    return QCryptographicHash::hash(bytes, QCryptographicHash::Sha1);
}

// Shortens a page list to text such as 1-2 3-3.
QString ranges(const EntityPageList& pages) {
    QStringList texts;
    for (const EntityPage& page : pages)
        texts.append(u"%1-%2"_s.arg(page.firstEntityId()).arg(page.lastEntityId()));
    return texts.join(u' ');
}

} // namespace

class EntityIdToLastModifiedMapTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void pages() {
        const EntityIdToLastModifiedMap map{{3, 300}, {1, 100}, {2, 200}};
        const EntityPageList pages = map.paginate(2);
        QCOMPARE(ranges(pages), u"1-2 3-3"_s);
        // Each entry goes into the hash as two little-endian 64-bit numbers, id first: the time
        // 300 is 0x12c and becomes 2c 01 and six zero bytes.
        const QByteArray firstChecksum = sha1(QByteArray::fromHex("01000000000000006400000000000000"
                                                                  "0200000000000000c800000000000000"));
        const QByteArray secondChecksum = sha1(QByteArray::fromHex("03000000000000002c01000000000000"));
        QCOMPARE(pages.at(0).checksum(), firstChecksum);
        QCOMPARE(pages.at(1).checksum(), secondChecksum);
        // The list's checksum hashes the raw page checksums one after the other, not their hex
        // text.
        QCOMPARE(pages.calculateChecksum(), sha1(firstChecksum + secondChecksum));
        QCOMPARE(pages.toString(),
                 QString("EntityPageList[{1-2:"_L1 + QLatin1StringView(firstChecksum.toHex()) +
                         "}, {3-3:"_L1 + QLatin1StringView(secondChecksum.toHex()) + "}]"_L1));

        // Page sizes below 1 act as 1.
        QCOMPARE(ranges(map.paginate(0)), u"1-1 2-2 3-3"_s);
        QCOMPARE(ranges(map.paginate(-5)), u"1-1 2-2 3-3"_s);
        QCOMPARE(ranges(map.paginate(3)), u"1-3"_s);
        // The second argument leaves out the ids below it.
        QCOMPARE(ranges(map.paginate(2, 3)), u"3-3"_s);
        QVERIFY(EntityIdToLastModifiedMap().paginate(2).isEmpty());
        QCOMPARE(EntityPageList().calculateChecksum().toHex(), "da39a3ee5e6b4b0d3255bfef95601890afd80709"_ba);
    }

    void rangesOfIds() {
        const EntityIdToLastModifiedMap map{{1, 100}, {2, 200}, {3, 300}};
        QCOMPARE(map.submap({2, 3}).toString(), u"EntityIdToLastModifiedMap[2:200, 3:300]"_s);
        QCOMPARE(map.submap({2, 3}).entityIds(), QList<qint64>({2, 3}));
        QVERIFY(map.submap({5, 9}).isEmpty());
        // Both ends of a range count, and a reversed range selects nothing instead of failing.
        QVERIFY(map.submap({3, 1}).isEmpty());

        QCOMPARE(map.entityIdsAmong({-1, 0, 1, 3, 4}), QList<qint64>({1, 3}));
        QVERIFY(map.entityIdsAmong({}).isEmpty());

        const EntityIdRange range(5, 9);
        QVERIFY(range.isInRange(5) && range.isInRange(9) && !range.isInRange(4) && !range.isInRange(10));
        QCOMPARE(range.toString(), u"QString EntityIdRange[5..9]"_s);
        QCOMPARE(EntityIdRange().toString(), u"QString EntityIdRange[Null]"_s);
    }
};

REGISTER_TEST(EntityIdToLastModifiedMapTest)

#include "EntityIdToLastModifiedMapTest.moc"
