/*
 * Tests how messages become bytes and come back. A message is written as a 16-bit little-endian
 * type number followed by tagged arguments; if compression is asked for and the arguments are long
 * enough, a mark goes in front and they are deflated. Reading goes the other way, from number and
 * optional mark through inflation under a limit to the argument list and the message class, and
 * refused input gives a null pointer. The tests compare literal bytes, printed forms and captured
 * log lines.
 */
#include "DataFrame.h"
#include "DataSyncRequiredEvent.h"
#include "Hex.h"
#include "LogCapture.h"
#include "ServerErrorEvent.h"
#include "TestRegistry.h"
#include "TypingStateBroadcast.h"
#include "ZlibDeflater.h"
#include "ZlibInflater.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/delete/DeleteAttachmentRequest.h"
#include "user/import_users/ImportUsersRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

QByteArray deflated(const QByteArray& bytes, ZlibDeflater::Method method) {
    QByteArray output;
    ZlibDeflater::append(&output, bytes, method);
    return output;
}

// createFromByteArray returns a raw pointer that the caller owns, or null for refused bytes, so
// the result is wrapped at once.
std::unique_ptr<NetworkMessage> read(const QByteArray& bytes) {
    return std::unique_ptr<NetworkMessage>(NetworkMessage::createFromByteArray(bytes));
}

} // namespace

class NetworkMessageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesArgumentsInWireOrder() {
        // In the bytes, 06 opens a 32-bit integer, 08 a 64-bit one and 1a a text with a 32-bit
        // length. The room id 7 goes out before the text message id 42, although the printed form
        // has them the other way round.
        const CreateAttachmentRequest request(3, 7, 42, u"a"_s, 5);
        QCOMPARE(request.toByteArray(true), hex("7000 0603000000 080700000000000000 082a00000000000000"
                                                "1a0100000061 080500000000000000"));
        QCOMPARE(request.toString(),
                 u"CreateAttachmentRequest[requestId()=3, m_textMessageId=42, m_roomId=7, "
                 "m_fileName=a, m_fileSize=5]"_s);
        const auto copy = read(request.toByteArray(false));
        QVERIFY(copy);
        QCOMPARE(copy->toString(), request.toString());
    }

    void statusResponses() {
        // The error is an argument list nested in a byte array: 0201 is the code 1 and
        // 1a020000006e6f the text, so the length after tag 18 is 2 + 7 = 9.
        const DeleteAttachmentResponse refusal(5, ResponseError(u"no"_s));
        QCOMPARE(refusal.toByteArray(false), hex("c100 0605000000 1809000000 0201 1a020000006e6f"));
        QCOMPARE(
            read(refusal.toByteArray(false))->toString(),
            u"DeleteAttachmentResponse[m_requestId=5, m_error=ResponseError[m_errorCode=1, m_errorText=no]]"_s);
        QCOMPARE(DeleteAttachmentResponse().toString(), u"DeleteAttachmentResponse[Null]"_s);
        QCOMPARE(DeleteAttachmentResponse(5, ResponseError()).toByteArray(false),
                 hex("c100 0605000000 1800000000"));
    }

    void unreadableErrorsCountAsSuccess_data() {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QString>("log");
        QTest::newRow("no list") << hex("02") << u"Invalid serializedResponseError"_s;
        // The code 1 is readable here, but without its text it is dropped as well and no error is
        // reported.
        QTest::newRow("no text")
            << hex("0201")
            << u"Wrong args; it=\"ArgReader[m_args=ArgList[Int8:1], m_ownedArgs=nullptr, "
               "m_nextIndex=1, m_errorText=Cannot read QString by index 1]\""_s;
    }
    void unreadableErrorsCountAsSuccess() {
        QFETCH(QByteArray, bytes);
        QFETCH(QString, log);
        LogCapture capture;
        QVERIFY(!ResponseError::fromByteArray(bytes).hasError());
        QCOMPARE(capture.take(), QStringList(log));
    }

    // Three arguments are enough: the two missing at the end are read as -1 and written out again
    // as explicit elements. An argument that is present must still have the right type, so an
    // Int32 in fourth place refuses the whole message instead of falling back to -1.
    void absentTrailingArguments() {
        ArgList args;
        args.appendInt64(7);
        args.appendInt64(9);
        args.appendBool(true);
        const TypingStateBroadcast typing = TypingStateBroadcast::fromArgs(args);
        QCOMPARE(typing.toArgs().toString(), u"ArgList[Int64:7, Int64:9, Bool:true, Int64:-1, Int64:-1]"_s);

        LogCapture log;
        args.appendInt32(1);
        const TypingStateBroadcast refused = TypingStateBroadcast::fromArgs(args);
        QVERIFY(refused.isNull() && refused.editingTextMessageId() == -1 && refused.extraValue() == 0);
        QCOMPARE(log.take(), QStringList(u"Wrong args: \"ArgList[Int64:7, Int64:9, Bool:true, Int32:1]\""_s));
    }

    void refusesMalformedEnvelopes_data() {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QStringList>("log");
        const QString tooShort = u"Cannot read quint16 from serializedNetworkMessage"_s;
        QTest::newRow("empty") << QByteArray() << QStringList(tooShort);
        // The mark 007f takes two of the three bytes, which leaves too few for the real type
        // number that has to follow it.
        QTest::newRow("mark alone") << hex("007f05") << QStringList(tooShort);
        QTest::newRow("mark twice") << hex("007f007f01")
                                    << QStringList(
                                           u"NetworkMessageWithCompressedArgsDataMark is unexpected"_s);
        QTest::newRow("type 0") << hex("0000") << QStringList(u"Unexpected typeValue= 0"_s);
        QTest::newRow("type 5") << hex("0500")
                                << QStringList({u"Unexpected value: 5"_s, u"Unexpected typeValue= 5"_s});
        QTest::newRow("no list") << hex("460006") << QStringList(u"Cannot create args"_s);
        QTest::newRow("missing argument")
            << hex("4600")
            << QStringList(
                   {u"Wrong args: \"ArgList[]\""_s, u"Cannot create ServerErrorEvent from QByteArray"_s});
        // Without the mark these arguments would be readable. With it they are taken for deflated
        // data that yields nothing, so the log is the same as for an empty list.
        QTest::newRow("not compressed") << hex("007f4600 1a0100000061")
                                        << QStringList({u"Wrong args: \"ArgList[]\""_s,
                                                        u"Cannot create ServerErrorEvent from QByteArray"_s});
    }
    void refusesMalformedEnvelopes() {
        QFETCH(QByteArray, bytes);
        QFETCH(QStringList, log);
        LogCapture capture;
        QVERIFY(!read(bytes));
        QCOMPARE(capture.take(), log);
    }

    void logsUnknownNumbersOfOneMessageOnce() {
        ArgList args;
        // The message is accepted although its bytes hold numbers the reader does not know. The
        // log gets the first complaint and a count instead of a line per number: 1000 is one for
        // every nine of the 9,000 bytes.
        args.appendByteArray(QByteArray(9'000, '\x7f'));
        LogCapture log;
        QVERIFY(read(hex("1000") + args.data()));
        QCOMPARE(log.take(), QStringList({u"Unexpected intValue: 127"_s, u"Errors like this one: 1000"_s}));
    }

    void compressesLongArguments() {
        const auto mark = hex("007f");
        // A text element adds five bytes to its text.
        QVERIFY(!ServerErrorEvent(QString(251, u'x')).toByteArray(true).startsWith(mark));
        // This makes 252 + 5 = 257 argument bytes, the first size that is compressed; the text
        // above gave 256 and stayed plain. Passing false switches compression off whatever the
        // size.
        const ServerErrorEvent event(QString(252, u'x'));
        QVERIFY(!event.toByteArray(false).startsWith(mark));
        const QByteArray compressed = event.toByteArray(true);
        QVERIFY(compressed.startsWith(mark + hex("4600")) && compressed.size() < 100);
        QCOMPARE(read(compressed)->toString(), event.toString());
    }

    void compressesLikeQt() {
        for (const QByteArray& bytes : {"x"_ba, QByteArray(100'000, 'x'), QByteArray("abcabd").repeated(50)})
            QCOMPARE(deflated(bytes, ZlibDeflater::Method::Deflate), qCompress(bytes));
    }

    void storesFilesInAFormThatEveryPeerInflates() {
        for (const qsizetype size : {0, 1, 100'000, 8'380'000}) {
            const QByteArray bytes(size, 'x');
            const QByteArray stored = deflated(bytes, ZlibDeflater::Method::Store);
            QCOMPARE(qUncompress(stored), bytes);
            QVERIFY(stored.size() > size && stored.size() <= MessageLimits::MaxPayloadSize);
        }
    }

    void inflatesUpToTheLimitOnly() {
        constexpr qsizetype limit = 100'000;
        const QByteArray whole(limit, 'x');
        QCOMPARE(ZlibInflater::uncompress(qCompress(whole), limit), whole);
        // The limit is inclusive: 100,000 bytes pass and 100,001 give an empty result, as does a
        // stream that lacks its last ten bytes.
        QVERIFY(ZlibInflater::uncompress(qCompress(whole + 'x'), limit).isEmpty());
        QVERIFY(ZlibInflater::uncompress(qCompress(whole).chopped(10), limit).isEmpty());
        QByteArray lying = qCompress("abc"_ba);
        // The length in front of the stream now claims 0x7f000003 bytes, over two billion, for
        // three real ones. The text still comes out, so the limit applies to what is inflated and
        // not to the claim.
        lying[0] = '\x7f';
        QCOMPARE(ZlibInflater::uncompress(lying, limit), "abc"_ba);

        const QByteArray event = ServerErrorEvent(QString(limit, u'x')).toByteArray(true);
        QCOMPARE(NetworkMessage::statedArgsSize(event), limit + 5);
        LogCapture log;
        QVERIFY(!std::unique_ptr<NetworkMessage>(NetworkMessage::createFromByteArray(event, limit + 4)));
        const std::unique_ptr<NetworkMessage> read(NetworkMessage::createFromByteArray(event, limit + 5));
        QVERIFY(read && read->receivedArgsSize() == limit + 5);
    }

    void inflatesWhatPeopleMayHaveWritten() {
        const auto isRead = [](const QString& text) {
            return bool(read(ServerErrorEvent(text).toByteArray(true)));
        };
        LogCapture log;
        QVERIFY(isRead(QString(8'000'000, u'x')));
        // Nine million equal letters are refused, yet the book below is read with more than ten
        // million characters. The default bound is therefore no fixed inflated size: text that
        // shrinks less than a run of one letter may grow larger.
        QVERIFY(!isRead(QString(9'000'000, u'x')));
        QString book;
        for (int page = 0; book.size() < 10'000'000; ++page)
            book += u"Page %1 is much like the one before it."_s.arg(page);
        QVERIFY(isRead(book));
    }

    void readsTheImportOfAWholeOrganisation() {
        QList<UserToImport> users;
        for (int number = 1; number <= 5000; ++number) {
            const QString name = u"user%1"_s.arg(number);
            users.append(UserToImport(name, name, UserStatus::Active, false, UserProperties(), {}, {}));
        }
        const auto message = read(ImportUsersRequest(1, users).toByteArray(true));
        QVERIFY(message);
        QCOMPARE(static_cast<const ImportUsersRequest&>(*message).usersToImport().size(), users.size());
    }

    void copiesShareTheirEncodedFrame() {
        const ServerErrorEvent event(QString(1000, u'x'));
        const std::unique_ptr<NetworkMessage> copy(event.clone());
        QCOMPARE(copy->toFrame(true).constData(), event.toFrame(true).constData());
        QByteArray buffer = event.toFrame(false);
        QCOMPARE(DataFrame::readFrom(&buffer, 8'388'608).data(), event.toByteArray(false));
    }

    void errorResponses() {
        // The request decides the class of the response, and its id 8 is carried over so that the
        // answer can be matched to it. The result can be null, as in the last check, so callers
        // have to test it.
        const auto response =
            NetworkMessage::createErrorResponse(DeleteAttachmentRequest(8, 1), ResponseError(u"no"_s));
        QVERIFY(response);
        QCOMPARE(response->type().name(), u"DeleteAttachmentResponse"_s);
        QCOMPARE(response->requestId(), 8);
        QCOMPARE(response->error().errorText(), u"no"_s);
        QVERIFY(!NetworkMessage::createErrorResponse(CreateAttachmentRequest(), ResponseError(u"no"_s)));
    }

    void typeTable() {
        QVERIFY(NetworkMessageType::all().first() == 0 && NetworkMessageType::all().last() == 32512);
        QVERIFY(!NetworkMessageType(NetworkMessageType::UserPictureResponse).isCompressionWorthIt());
        QVERIFY(NetworkMessageType(NetworkMessageType::UserPictureRequest).isCompressionWorthIt());
        LogCapture log;
        // 65537 is 0x10001 and would turn into 1 if cut to 16 bits, so the range has to be checked
        // before the number is narrowed.
        QVERIFY(NetworkMessageType::fromInt(65537) == NetworkMessageType::Unknown);
        QCOMPARE(log.take(), QStringList(u"Unexpected value: 65537"_s));
    }
};

REGISTER_TEST(NetworkMessageTest)

#include "NetworkMessageTest.moc"
