#include "LogCapture.h"
#include "TestRegistry.h"
#include "room/CreatePrivateRoomResponse.h"
#include "room/CreatePublicRoomResponse.h"
#include "room/RoomsByRoomIdsRequest.h"
#include "room/RoomsByRoomIdsResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class RoomMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void privateRoomResponseMayLackItsRoomId() {
        LogCapture log;
        ArgList args;
        args.appendInt32(5);
        args.appendByteArray(QByteArray());
        ArgList withOtherType = args;
        withOtherType.appendInt32(9);
        for (const ArgList& received : {args, withOtherType}) {
            const CreatePrivateRoomResponse response = CreatePrivateRoomResponse::fromArgs(received);
            QVERIFY(!response.isNull());
            QCOMPARE(response.requestId(), 5);
            QCOMPARE(response.createdRoomId(), -1);
        }
        QCOMPARE(log.take(), QStringList());
        QCOMPARE(
            CreatePrivateRoomResponse::fromArgs(CreatePrivateRoomResponse(5, 9).toArgs()).createdRoomId(), 9);

        QCOMPARE(CreatePublicRoomResponse::fromArgs(args).toString(),
                 u"CreatePublicRoomResponse[Null, m_createdRoomId=-1]"_s);
    }

    void roomIdsAreASet() {
        ArgList args;
        args.appendInt32(9);
        args.appendInt64List(QList<qint64>{5, 3, 5});
        QCOMPARE(RoomsByRoomIdsRequest::fromArgs(args).toString(),
                 u"RoomsByRoomIdsRequest[requestId()=9, m_roomIds={3,5}]"_s);
    }

    void roomsTravelWithTheirMemberships() {
        const RoomsByRoomIdsResponse empty(1, RoomSet(), UserToRoomRelationSet());
        QCOMPARE(empty.toByteArray(false), QByteArray::fromHex("6100 0601000000 1800000000 1800000000"));

        const Room room(7, RoomType::Public, u"Lobby"_s, RoomProperties(), 100, 200);
        const UserToRoomRelation relation(2, 7, UserToRoomRelationProperties());
        const RoomsByRoomIdsResponse response(1, RoomSet({room}), UserToRoomRelationSet({relation}));
        QCOMPARE(RoomsByRoomIdsResponse::fromArgs(response.toArgs()).toString(), response.toString());

        LogCapture log;
        ArgList args;
        args.appendInt32(1);
        args.appendByteArray(QByteArray());
        args.appendByteArray("no memberships");
        QVERIFY(RoomsByRoomIdsResponse::fromArgs(args).isNull());
        QVERIFY(log.take().size() >= 2);
    }
};

REGISTER_TEST(RoomMessagesTest)
#include "RoomMessagesTest.moc"
