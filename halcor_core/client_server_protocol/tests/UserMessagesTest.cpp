/*
 * Pins the wire format and the reading rules of user, picture, session and room-membership
 * messages. One table-driven test compares written bytes; others build argument lists or take them
 * from toArgs, read them back and look at the result. They separate three outcomes that a caller
 * must tell apart: a null message for refused input, a valid message with a null or empty part,
 * and a valid message in which a default stands in for an ignored or unknown value. Message
 * refusals run with a LogCapture in place, even where its lines are not compared.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "user/UsersByUserIdsRequest.h"
#include "user/create/CreateUserRequest.h"
#include "user/create/CreateUserResponse.h"
#include "user/import_users/ImportUsersRequest.h"
#include "user/search/SearchUserRequest.h"
#include "user/update/ForceUserToChangeItsPasswordResponse.h"
#include "user/update/SetUserNameResponse.h"
#include "user/update/SetUserPasswordRequest.h"
#include "user/update/SetUserStatusRequest.h"
#include "user_intercom/UserIntercomSummariesResponse.h"
#include "user_picture/UserPicturesChecksumResponse.h"
#include "user_picture/UserThumbnailsResponse.h"
#include "user_registration/user_self_registration/UserSelfRegistrationResponse.h"
#include "user_session/DeleteUserSessionRequest.h"
#include "user_session/UserSessionCreatedEvent.h"
#include "user_to_room_relation/AddUserToPublicRoomsRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomsResponse.h"
#include "user_to_room_relation/SetRoomPinnedRequest.h"
#include "user_to_room_relation/UsersToRoomsChartResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class UserMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void bytes() {
        QFETCH(QByteArray, written);
        QFETCH(QByteArray, expected);
        // Qt Test runs this once for each row that bytes_data adds. fromHex skips the spaces in
        // the expected text, and both sides are turned into spaced hex so that a failure shows
        // readable bytes.
        QCOMPARE(written.toHex(' '), QByteArray::fromHex(expected).toHex(' '));
    }

    void bytes_data() {
        QTest::addColumn<QByteArray>("written");
        QTest::addColumn<QByteArray>("expected");
        const auto add = [](const NetworkMessage& message, const QByteArray& expected) {
            QTest::addRow("%s", qPrintable(message.type().name())) << message.toByteArray(false) << expected;
        };
        // The ids are a set: 5, 3, 5 goes out as a count of 2 with 3 and 5.
        add(UsersByUserIdsRequest(7, {5, 3, 5}),
            "6300 0607000000 1202000000 0300000000000000 0500000000000000");
        add(ImportUsersResponse(7, ResponseError()), "6b01 0607000000 1800000000");
        add(SearchUserRequest(2, u"ab"_s), "ce00 0602000000 1a020000006162");
        add(SetUserStatusRequest(3, 42, UserStatus::Suspended), "b200 0603000000 082a00000000000000 0201");
        add(SetUserNameResponse(3, ResponseError(), 42), "6a00 0603000000 1800000000 082a00000000000000");
        // There is no outer record: the count 2 comes first, then an id and a byte array for each
        // picture, with 4 ahead of 9.
        add(UserThumbnailsResponse(1, {{9, "b"}, {4, "a"}}),
            "d100 0601000000 0602000000 080400000000000000 180100000061 080900000000000000 180100000062");
        // A summary is an id and four lists in a row. Empty lists are still written, with a count
        // of 0, so a summary takes five elements whatever it holds.
        add(UserIntercomSummariesResponse(1, {UserIntercomSummary(2, {7}, {}, {}, {8})}),
            "9400 0601000000 080200000000000000 1201000000 0700000000000000 1200000000 1200000000 "
            "1201000000 0800000000000000");
        add(UsersToRoomsChartResponse(1, UsersToRoomsChart()), "5d00 0601000000 1800000000");
        add(UserSessionCreatedEvent(UserSessionInfo()), "2201 1800000000");
    }

    void usersToImport() {
        const UserToImport user(u"u1"_s, QString(), UserStatus::Active, false, UserProperties(), {10}, {});
        // Seven elements in this order make up a user, so a change of order or type in the writer
        // shows here. Active is the 8-bit number 0.
        ArgList expected;
        expected.appendString(u"u1"_s);
        expected.appendString(QString());
        expected.appendInt8(0);
        expected.appendBool(false);
        expected.appendByteArray(UserProperties().toByteArray());
        expected.appendInt64List(QList<qint64>{10});
        expected.appendInt64List(QList<qint64>());
        QCOMPARE(user.toByteArray(), expected.data());

        ArgList damaged;
        damaged.appendString(u"u2"_s);
        QList<UserToImport> users;
        ArgList list;
        list.appendByteArray(user.toByteArray());
        ArgList listWithDamage = list;
        listWithDamage.appendByteArray(damaged.data());
        // The damaged record holds a single string. The whole list is refused because of it, and
        // the good user ahead of it is not handed out either.
        QVERIFY(!UserToImport::fromByteArray(listWithDamage.data(), &users));
        QVERIFY(users.isEmpty());

        list.appendInt32(5);
        list.appendByteArray(user.toByteArray());
        // A number in place of a record does not fail the list: the result is u1 and a null user,
        // and the record behind the number is absent. A result of true therefore does not mean
        // that the users are all non-null.
        QVERIFY(UserToImport::fromByteArray(list.data(), &users));
        QCOMPARE(users.size(), 2);
        QCOMPARE(users.first().userName(), u"u1"_s);
        QCOMPARE(users.first().roomIds(), FlatSet<qint64>({10}));
        QVERIFY(users.last().isNull());
    }

    void passwordsStayOutOfTexts() {
        // Only lengths are printed: 3 for "old", 7 for "another" and, below, 9 for "temporary".
        QCOMPARE(SetUserPasswordRequest(1, 42, u"old"_s, u"another"_s).toString(),
                 u"SetUserPasswordRequest[m_userId=42, m_currentPassword.length()=3, "
                 "m_newPassword.length()=7]"_s);
        QCOMPARE(ForceUserToChangeItsPasswordResponse(1, 42, u"temporary"_s).toString(),
                 u"ForceUserToChangeItsPasswordResponse[m_requestId=1, m_error=ResponseError[m_errorCode=0, "
                 "m_errorText=], m_userId=42, m_newTemporaryPassword.length()=9]"_s);

        ArgList args;
        args.appendInt32(1);
        args.appendString(u"ann"_s);
        args.appendString(u"secret"_s);
        LogCapture log;
        // The password is already in the list when the reader refuses it, so the logged line must
        // not quote the elements.
        QVERIFY(CreateUserRequest::fromArgs(args).isNull());
        const QStringList lines = log.take();
        QCOMPARE(lines.size(), 1);
        QVERIFY(!lines.first().contains(u"secret"_s));
    }

    void createdUserMayBeMissingButNotDamaged() {
        const CreateUserResponse refusal(1, ResponseError(u"no"_s), User());
        const CreateUserResponse received = CreateUserResponse::fromArgs(refusal.toArgs());
        QVERIFY(!received.isNull() && received.createdUser().isNull());
        QCOMPARE(received.error().errorText(), u"no"_s);

        ArgList args;
        args.appendInt32(1);
        args.appendByteArray(QByteArray());
        // Neither empty nor readable as a user, this fails the whole message, unlike the null user
        // above, which leaves a valid response with its error text.
        args.appendByteArray("no user");
        LogCapture log;
        QVERIFY(CreateUserResponse::fromArgs(args).isNull());
    }

    void roomFlagCountsOnlyAsThirdOfThree() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(7);
        QVERIFY(!SetRoomPinnedRequest::fromArgs(args).isRoomPinned());
        // Copied before the flag is added, to try a number as the third element; that is refused,
        // not read as true.
        ArgList withNumber = args;
        withNumber.appendInt32(1);
        args.appendBool(true);
        QVERIFY(SetRoomPinnedRequest::fromArgs(args).isRoomPinned());
        // With four elements the flag at index 2 is ignored, though it is true, and false is used;
        // the room id is still read.
        args.appendInt32(0);
        const SetRoomPinnedRequest longest = SetRoomPinnedRequest::fromArgs(args);
        QVERIFY(longest.roomId() == 7 && !longest.isRoomPinned());

        LogCapture log;
        QVERIFY(SetRoomPinnedRequest::fromArgs(withNumber).isNull());
    }

    void addedRoomsKeepTheirOrderOnlyInTheResponse() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(2);
        args.appendInt64List(QList<qint64>{3, 1, 1, 2});
        QCOMPARE(AddUserToPublicRoomsRequest::fromArgs(args).roomIds(), FlatSet<qint64>({1, 2, 3}));
        // The response holds a list, so 3, 1, 2 comes back unsorted, while the request above
        // turned 3, 1, 1, 2 into a set.
        const AddUserToPublicRoomsResponse response(1, ResponseError(), {3, 1, 2});
        QCOMPARE(AddUserToPublicRoomsResponse::fromArgs(response.toArgs()).userAddedToRoomIds(),
                 QList<qint64>({3, 1, 2}));
    }

    void upToDateChartIsNull() {
        ArgList args;
        args.appendInt32(1);
        ArgList withEmptyChart = args;
        // An empty record reads as a null chart in a valid response, while unreadable content
        // makes the response itself null. The two null checks therefore tell different things.
        withEmptyChart.appendByteArray(QByteArray());
        const UsersToRoomsChartResponse response = UsersToRoomsChartResponse::fromArgs(withEmptyChart);
        QVERIFY(!response.isNull() && response.chart().isNull());

        args.appendByteArray("no chart");
        LogCapture log;
        QVERIFY(UsersToRoomsChartResponse::fromArgs(args).isNull());
    }

    void sessionHashes() {
        ArgList args;
        args.appendInt32(1);
        LogCapture log;
        QVERIFY(DeleteUserSessionRequest::fromArgs(args).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QByteArray by index 1\""_s));

        args.appendByteArray("ab");
        QCOMPARE(DeleteUserSessionRequest::fromArgs(args).toString(),
                 u"DeleteUserSessionRequest[requestId()=1, userSessionIdHash=ab]"_s);
    }

    void thumbnailsMustBeAsManyAsTold() {
        // Adds one picture but claims count of them, to set the told number against the real one.
        const auto read = [](int count) {
            ArgList args;
            args.appendInt32(1);
            args.appendInt32(count);
            args.appendInt64(4);
            args.appendByteArray("a");
            return UserThumbnailsResponse::fromArgs(args);
        };
        // The extra parentheses keep the comma in the template arguments from splitting the
        // macro's arguments.
        QCOMPARE(read(1).userThumbnails(), (QMap<qint64, QByteArray>{{4, "a"}}));
        // A negative count reads as no pictures, and the pair behind it is ignored. The counts
        // above one are refused below, since only one pair follows.
        QVERIFY(!read(-5).isNull() && read(-5).userThumbnails().isEmpty());
        LogCapture log;
        QVERIFY(read(2).isNull());
        QVERIFY(read(std::numeric_limits<int>::max()).isNull());
    }

    void intercomSummariesEndWithTheList() {
        const UserIntercomSummary first(2, {7}, {}, {}, {8});
        const UserIntercomSummary second(3, {}, {5}, {6}, {});
        ArgList args = UserIntercomSummariesResponse(1, {first, second}).toArgs();
        // The request id and five elements for each of the two summaries: 1 + 2 * 5 = 11.
        QCOMPARE(args.size(), 11);
        const UserIntercomSummariesResponse response = UserIntercomSummariesResponse::fromArgs(args);
        QVERIFY(response.userIntercomSummaries() == QList({first, second}));
        QVERIFY(response.toString().endsWith(
            u"m_userIntercomSummaries={%1, %2}]"_s.arg(first.toString(), second.toString())));

        // A twelfth element begins a third summary without its four lists, and the response is
        // refused in spite of the two complete ones.
        args.appendInt64(4);
        LogCapture log;
        QVERIFY(UserIntercomSummariesResponse::fromArgs(args).isNull());
        QVERIFY(UserIntercomSummariesResponse::fromArgs(ArgList()).isNull());
    }

    void secondPictureChecksumMayBeMissing() {
        ArgList args;
        args.appendInt32(1);
        args.appendByteArray("sum");
        const UserPicturesChecksumResponse response = UserPicturesChecksumResponse::fromArgs(args);
        QCOMPARE(response.byMutualRoomsUserPicturesChecksum(), "sum");
        QVERIFY(response.allUserPicturesChecksum().isEmpty());
    }

    void unknownRegistrationErrorIsUnspecified() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt8(7);
        LogCapture log;
        // 7 matches no known error. It is logged and mapped to UnspecifiedError, and the response
        // stays valid.
        const UserSelfRegistrationResponse response = UserSelfRegistrationResponse::fromArgs(args);
        QVERIFY(!response.isNull());
        QVERIFY(response.userSelfRegistrationError() == UserSelfRegistrationError::UnspecifiedError);
        QCOMPARE(log.take(), QStringList(u"Unhandled case: 7"_s));
    }
};

REGISTER_TEST(UserMessagesTest)
#include "UserMessagesTest.moc"
