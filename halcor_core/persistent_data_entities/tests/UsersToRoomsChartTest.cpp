/*
 * Checks the chart's checksum against a SHA-1 over bytes written out by hand, and its debug text.
 * The hash covers a null flag, the target user id, the user pairs, the room pairs and the
 * relations, with numbers as 8 little-endian bytes and no counts between the parts.
 */
#include "UsersToRoomsChart.h"

#include "TestRegistry.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace {

// fromHex() skips the spaces, so they can separate the fields in the expected text.
QByteArray sha1OfHex(const QByteArray& hex) {
    return QCryptographicHash::hash(QByteArray::fromHex(hex), QCryptographicHash::Sha1);
}

} // namespace

class UsersToRoomsChartTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void checksums() {
        QCOMPARE(UsersToRoomsChart().checksum(), sha1OfHex("01 0000000000000000"));
        // The pairs are passed as 2, 1 but hashed as 1, 2, so the checksum does not depend on
        // input order; 256 appears as 00 01 and six zeros.
        QCOMPARE(UsersToRoomsChart(3, {{2, 256}, {1, 5}}, {{7, 6}}, {}).checksum(),
                 sha1OfHex("00 0300000000000000"
                           "0100000000000000 0500000000000000 0200000000000000 0001000000000000"
                           "0700000000000000 0600000000000000"));

        UserToRoomRelationProperties archived;
        archived.setArchived(true);
        const auto chart = [](const UserToRoomRelationProperties& properties) {
            return UsersToRoomsChart(3, {}, {}, UserToRoomRelationSet({{4, 7, properties}}));
        };
        QCOMPARE(chart(archived).checksum(),
                 sha1OfHex("00 0300000000000000 0400000000000000 0700000000000000" +
                           archived.toByteArray().toHex()));
        // Only the relation's properties differ here, and that must be enough to change the
        // checksum.
        QVERIFY(chart(archived).checksum() != chart({}).checksum());
    }

    void debugTexts() {
        QCOMPARE(UsersToRoomsChart().toString(), u"QString UsersToRoomsChart[Null]"_s);
        QCOMPARE(UsersToRoomsChart(3, {{2, 256}, {1, 5}}, {{7, 6}}, {}).toString(),
                 u"QString UsersToRoomsChart[m_targetUserId=3, m_userIdToLastModifiedPairs.size()=2, "
                 "m_roomIdToLastModifiedPairs.size()=1, m_userToRoomRelations.size()=0]"_s);
    }
};

REGISTER_TEST(UsersToRoomsChartTest)

#include "UsersToRoomsChartTest.moc"
