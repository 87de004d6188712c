/*
 * Checks how room messages deal with argument lists as a peer may send them. The tests build such
 * lists by hand, pass them to fromArgs and look at the fields, the printed form and the captured
 * log. They pin down which flaws are tolerated with a default value and which make the whole
 * message null, and how a request to clear the history settles on its time range.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "room/ClearChatHistoryRequest.h"
#include "room/CreatePrivateRoomResponse.h"
#include "room/CreatePublicRoomResponse.h"
#include "room/RoomsByRoomIdsRequest.h"
#include "room/RoomsByRoomIdsResponse.h"
#include "room_picture/RoomPictureResponse.h"

#include <QDateTime>

#include <limits>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class RoomMessagesTest : public QObject {
    Q_OBJECT

    static ClearChatHistoryRequest clearChatHistoryRequest(qint64 age, qint64 from, qint64 to) {
        // Building the request from a list makes the tests below go through the decoding, where
        // the range arrives as two plain numbers. The order is request id, the number 7, age,
        // start and end.
        ArgList args;
        args.appendInt32(1);
        for (const qint64 number : {qint64(7), age, from, to})
            args.appendInt64(number);
        return ClearChatHistoryRequest::fromArgs(args);
    }

private Q_SLOTS:
    void privateRoomResponseMayLackItsRoomId() {
        LogCapture log;
        ArgList args;
        args.appendInt32(5);
        args.appendByteArray(QByteArray());
        // The copy is taken before the extra element is added, so args stays without a room id and
        // can be reused for the public room response below. That response refuses the same list,
        // while the private one falls back to -1 without a log line.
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
        // These bytes are no readable list of memberships. The response becomes null as a whole,
        // even though its room part is merely empty and would be accepted.
        args.appendByteArray("no memberships");
        QVERIFY(RoomsByRoomIdsResponse::fromArgs(args).isNull());
        QVERIFY(log.take().size() >= 2);
    }

    void historyIsClearedByAgeOrRange() {
        const auto rangeOf = [](const ClearChatHistoryRequest& request) {
            return request.toLocalTimeTopLevelTextMessageCreatedTimeRange();
        };
        const ClearChatHistoryRequest byRange = clearChatHistoryRequest(-1, 1000, 2000);
        QCOMPARE(rangeOf(byRange).fromUtcInMillis(), 1000);
        QCOMPARE(rangeOf(byRange).toUtcInMillis(), 2000);

        // An age other than -1 takes precedence, so the 5 and 9 are dropped and the range runs
        // from 0 to one hour ago. The end is worked out from the current time when asked for,
        // hence the tolerance of ten seconds.
        const ClearChatHistoryRequest byAge = clearChatHistoryRequest(3'600'000, 5, 9);
        const qint64 hourAgo = QDateTime::currentMSecsSinceEpoch() - 3'600'000;
        QVERIFY(byAge.topLevelTextMessageCreatedTimeRange().isNull());
        QVERIFY(!rangeOf(byAge).isNull());
        QCOMPARE(rangeOf(byAge).fromUtcInMillis(), 0);
        QVERIFY(qAbs(rangeOf(byAge).toUtcInMillis() - hourAgo) < 10'000);
        // The current time minus the smallest qint64 does not fit into a qint64, so this age must
        // not be subtracted without a check.
        QVERIFY(!rangeOf(clearChatHistoryRequest(std::numeric_limits<qint64>::min(), 0, 0)).isNull());

        LogCapture log;
        QVERIFY(rangeOf(ClearChatHistoryRequest()).isNull());
        QCOMPARE(log.take(), QStringList());
        // An age of -1 together with a null range leaves nothing to go by, and an age of 5 next to
        // a range is contradictory. Both give a null range and a log line, whereas the null
        // request above stays silent.
        QVERIFY(rangeOf(ClearChatHistoryRequest(1, 7, -1, TimeRange())).isNull());
        QVERIFY(rangeOf(ClearChatHistoryRequest(1, 7, 5, TimeRange(1, 2))).isNull());
        QCOMPARE(log.take(), QStringList({u"No source of truth"_s, u"Two different sources of truth"_s}));
    }

    void roomPictureStatusAndPictureAreChecked() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt8(3);
        args.appendInt64(7);
        ArgList withoutPicture = args;
        withoutPicture.appendByteArray(QByteArray());
        LogCapture log;
        // The unknown status 3 is logged and read as StatusNotModified, and the empty picture
        // bytes give a null picture; the response itself stays valid. Unreadable picture bytes, as
        // in the last check, make it null and reset the room id to -1.
        const RoomPictureResponse response = RoomPictureResponse::fromArgs(withoutPicture);
        QVERIFY(!response.isNull() && response.roomPicture().isNull());
        QVERIFY(response.status() == RoomPictureResponse::Status::StatusNotModified);
        QCOMPARE(log.take(), QStringList(u"Unexpected statusValue: 3"_s));

        args.appendByteArray("no picture");
        QCOMPARE(RoomPictureResponse::fromArgs(args).toString(),
                 u"RoomPictureResponse[Null, m_status=StatusNotModified, m_roomId=-1, "
                 "m_roomPicture=QString RoomPicture[Null]]"_s);
    }
};

REGISTER_TEST(RoomMessagesTest)
#include "RoomMessagesTest.moc"
