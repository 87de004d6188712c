/*
 * Checks how attachment messages look on the wire and as text, and what becomes of shortened or
 * damaged argument lists. Qt Test runs each private slot as a test of its own. Expected hex starts
 * with the message number in two bytes, low byte first; then each element follows as a type byte
 * and its value, with a four-byte length before the content of a byte array.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "attachment/AttachmentIdToLastModifiedResponse.h"
#include "attachment/create/CreateAttachmentResponse.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"
#include "attachment/update/SetAttachmentFileChecksumRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class AttachmentMessagesTest : public QObject {
    Q_OBJECT

    static AppendAttachmentChunkResponse chunkResponse(const char* hex) {
        // The hex holds the elements alone, without the two bytes of message number that
        // toByteArray() writes first.
        ArgList args;
        if (!ArgList::fromByteArray(QByteArray::fromHex(hex), &args))
            return AppendAttachmentChunkResponse();
        return AppendAttachmentChunkResponse::fromArgs(args);
    }

private Q_SLOTS:
    void chunkErrorIsNoResponseError() {
        // The chunk error travels as the last element, 02 05, while the byte array before the
        // attachment id stays empty. 0x28 is message number 40.
        const AppendAttachmentChunkResponse response(3, 7, AppendAttachmentChunkError::FileWriteError);
        QCOMPARE(response.toByteArray(false),
                 QByteArray::fromHex("2800 0603000000 1800000000 080700000000000000 0205"));
        QCOMPARE(response.toString(),
                 u"AppendAttachmentChunkResponse[m_requestId=3, m_error=ResponseError[m_errorCode=0, "
                 "m_errorText=], m_attachmentId=7, m_error.name()=FileWriteError]"_s);

        LogCapture log;
        // One byte, ff, sits in the unused element and the error is left out, as older peers do.
        // Neither may cause a ResponseError or a log line.
        const AppendAttachmentChunkResponse withBytes =
            chunkResponse("0603000000 1801000000ff 080700000000000000");
        QVERIFY(!withBytes.isNull() && !withBytes.error().hasError());
        QVERIFY(withBytes.attachmentId() == 7 &&
                withBytes.chunkError() == AppendAttachmentChunkError::NoError);
        QCOMPARE(log.take(), QStringList());
        // An unknown error number, here 9, is logged but does not refuse the response.
        QVERIFY(!chunkResponse("0603000000 1800000000 080700000000000000 0209").isNull());
        QCOMPARE(log.take(), QStringList(u"Unexpected value: 9"_s));
        // Without the unused element the attachment id stands in its place, so the response is
        // refused.
        QVERIFY(chunkResponse("0603000000 080700000000000000 0205").isNull());
    }

    void failedCreationIsANullAttachment() {
        CreateAttachmentResponse response(4, Attachment());
        QCOMPARE(response.toByteArray(false), QByteArray::fromHex("7100 0604000000 1800000000 1800000000"));
        // The text "no" is lost on the way: the error element is written empty, so the receiver
        // learns of the failure from the null attachment alone.
        const CreateAttachmentResponse refusal(4, ResponseError(u"no"_s));
        const CreateAttachmentResponse received = CreateAttachmentResponse::fromArgs(refusal.toArgs());
        QVERIFY(!received.isNull() && received.attachment().isNull() && !received.error().hasError());
    }

    void oldClientsAskForChunksOfOneLength() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(2);
        args.appendInt64(3);
        // Three elements lack the length, so it falls back to 1,024,000. Once 50 is added it
        // counts, and the surplus Bool behind it is ignored.
        QCOMPARE(AttachmentChunkRequest::fromArgs(args).dataChunkLength(), 1'024'000);
        args.appendInt32(50);
        args.appendBool(true);
        QCOMPARE(AttachmentChunkRequest::fromArgs(args).dataChunkLength(), 50);
        // The fallback belongs to reading; a request made by the default constructor holds 0.
        QCOMPARE(AttachmentChunkRequest().dataChunkLength(), 0);
    }

    void refusedMapLeavesOneNullResponse() {
        const AttachmentIdToLastModifiedResponse response(1, 7, EntityIdRange(3, 9),
                                                          EntityIdToLastModifiedMap());
        QCOMPARE(response.toByteArray(false),
                 QByteArray::fromHex("4200 0601000000 080700000000000000 080300000000000000 "
                                     "080900000000000000 1800000000"));
        ArgList args;
        args.appendInt32(1);
        // These are the room, then the first and last attachment id of the range.
        for (qint64 number : {7, 3, 9})
            args.appendInt64(number);
        args.appendByteArray("no map");
        LogCapture log;
        const auto refused = AttachmentIdToLastModifiedResponse::fromArgs(args);
        // Room and range were readable, yet one bad map clears them too, so no half-filled
        // response gets out.
        QVERIFY(refused.isNull() && refused.roomId() == 0 && refused.requestedAttachmentIdRange().isNull());
        QVERIFY(log.take().last().startsWith(u"Wrong args:"_s));
    }

    void textsShowBytesByNeed() {
        // Bulk data appears by its size, 300, whereas a short checksum is worth reading and
        // appears in hex.
        QVERIFY(AttachmentChunkResponse(1, 2, 0, QByteArray(300, 'x'))
                    .toString()
                    .endsWith(u"m_attachmentId=2, m_offset=0, m_data.size()=300]"_s));
        QCOMPARE(SetAttachmentFileChecksumRequest(1, 2, "\x0a\xbc\xff").toString(),
                 u"SetAttachmentFileChecksumRequest[requestId()=1, m_attachmentId=2, "
                 "m_attachmentFileChecksum=0abcff]"_s);
    }
};

// The moc output is included below because the Q_OBJECT class is declared in a .cpp file.
REGISTER_TEST(AttachmentMessagesTest)
#include "AttachmentMessagesTest.moc"
