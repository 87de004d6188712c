/*
 * Checks the stored form, the defaults and the copying of rooms and their properties, and how
 * unknown type numbers are read. Properties embed a complete set of room permissions in their own
 * bytes, and a room prints its properties as part of its own text.
 */
#include "Room.h"

#include "ArgMap.h"
#include "ClientType.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class RoomTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void propertyBytes() {
        RoomProperties properties;
        properties.setAutoAddNewUsersToThisRoom(true);
        properties.setSpecificRoomPermissions(RoomPermissions::allDenied());
        const QByteArray bytes = properties.toByteArray();
        // The size is the sum of the three parts compared below: 13 bytes in front, 250 of
        // embedded permissions and 30 for the three switches.
        QCOMPARE(bytes.size(), 293);
        QCOMPARE(bytes.first(13), "\x04\x01\x00\x18\xff\x00\x00\x00\x18\xfa\x00\x00\x00"_ba);
        QCOMPARE(bytes.mid(13, 250), RoomPermissions::allDenied().toByteArray());
        QCOMPARE(bytes.last(30), "\x04\x02\x00\x18\x02\x00\x00\x00\x01\x01"
                                 "\x04\x03\x00\x18\x02\x00\x00\x00\x01\x00"
                                 "\x04\x04\x00\x18\x02\x00\x00\x00\x01\x01"_ba);
        QCOMPARE(RoomProperties::fromByteArray(bytes).toString(), properties.toString());
    }

    void absentPropertiesKeepTheirDefaults() {
        ArgMap map;
        map.insertBool(2, true);
        // Key 2 alone sets the first switch, and unreadable bytes set nothing. In both cases the
        // remaining values are the defaults, which are not all false: users may remove themselves
        // from a room but not add themselves.
        for (const auto& [bytes, autoAdd] : {std::pair(map.toByteArray(), true), {"bad"_ba, false}}) {
            const RoomProperties properties = RoomProperties::fromByteArray(bytes);
            QCOMPARE(properties.autoAddNewUsersToThisRoom(), autoAdd);
            QVERIFY(!properties.canUserSelfAddToThisRoom() && properties.canUserSelfRemoveFromThisRoom());
            QCOMPARE(properties.specificRoomPermissions(), RoomPermissions());
        }
    }

    void copiesChangeApart() {
        // The id 0 is a valid one here: only a default-constructed room is null, so the renamed
        // copy must not print as Null.
        const Room room(0, RoomType::Public, u"Lobby"_s, RoomProperties(), 10, 20);
        Room renamed = room;
        renamed.setRoomName(u"Hall"_s);
        QCOMPARE(room.roomName(), u"Lobby"_s);
        QVERIFY(!renamed.isNull());
        QCOMPARE(
            renamed.toString(),
            QString("QString Room[m_roomId=0, m_roomType.name()=Public, m_roomName=Hall, m_properties="_L1 +
                    RoomProperties().toString() + ", m_createdUtcMillis=10, m_lastModifiedUtcMillis=20]"_L1));
        QCOMPARE(Room().toString(), u"QString Room[Null]"_s);
    }

    void unknownNumbers() {
        LogCapture log;
        // Each type has its own fallback for a number it does not know, Private for rooms and
        // Unknown for clients, and logs one message.
        QCOMPARE(RoomType::fromInt(2), RoomType(RoomType::Private));
        QCOMPARE(ClientType::fromInt(7), ClientType(ClientType::Unknown));
        QCOMPARE(log.take(), QStringList({u"Unexpected value: 2"_s, u"Unexpected intValue: 7"_s}));
        QVERIFY(ClientType(ClientType::iOS).isMobile() && !ClientType(ClientType::Web).isMobile());
    }
};

REGISTER_TEST(RoomTest)

#include "RoomTest.moc"
