/*
 * Gives tests a logged-in client that uploads, downloads and looks up files. announceFile creates
 * the message and its attachment and sends the checksum, append or upload then brings the bytes,
 * and waitForState asks until the server has reached a given state. The class keeps no state of
 * its own: the attachment id from announceFile ties the calls together.
 */
#include "Member.h"

#include "ServerProcess.h"
#include "attachment/AttachmentsRequest.h"
#include "attachment/AttachmentsResponse.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/create/CreateAttachmentResponse.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"
#include "attachment/update/SetAttachmentFileChecksumRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"
#include "attachment/upload/AttachmentFileInfoRequest.h"
#include "attachment/upload/AttachmentFileInfoResponse.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCryptographicHash>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

Member::Member(const ServerProcess& server, const QString& userName) : ProtocolClient(server.hostPort()) {
    logIn(userName);
}

// Of the content only the size is sent here, not the bytes. The checksum is made from a separate
// argument, so a test can announce one that does not fit the content. The attachment refers to a
// text message, which therefore has to be created first.
qint64 Member::announceFile(qint64 roomId, const QByteArray& content, const QByteArray& checksummed) {
    const qint64 textMessageId = createTextMessage(roomId, u"Here is the file"_s);
    const qint64 attachmentId =
        ask<CreateAttachmentResponse>(CreateAttachmentRequest(Request::nextRequestId(), roomId, textMessageId,
                                                              u"file"_s, content.size()))
            .attachment()
            .attachmentId();
    ask<SetAttachmentFileChecksumResponse>(
        SetAttachmentFileChecksumRequest(Request::nextRequestId(), attachmentId,
                                         QCryptographicHash::hash(checksummed, QCryptographicHash::Sha1)));
    return attachmentId;
}

QString Member::append(qint64 attachmentId, qint64 offset, const QByteArray& chunk) {
    return ask<AppendAttachmentChunkResponse>(
               AppendAttachmentChunkRequest(Request::nextRequestId(), attachmentId, offset, chunk))
        .chunkError()
        .name();
}

// Returns the name of the first error, or "NoError". With 1,500,000 bytes from offset 0, chunks
// start at 0, 700,001 and 1,400,002, and mid cuts the last to 99,998 bytes. An offset at or past
// the end sends nothing and gives "NoError".
QString Member::upload(qint64 attachmentId, const QByteArray& content, qint64 offset) {
    constexpr qint64 chunkSize = 700'001;
    QString error = u"NoError"_s;
    for (; offset < content.size() && error == "NoError"_L1; offset += chunkSize)
        error = append(attachmentId, offset, content.mid(offset, chunkSize));
    return error;
}

qint64 Member::uploadedSize(qint64 attachmentId) {
    return ask<AttachmentFileInfoResponse>(AttachmentFileInfoRequest(Request::nextRequestId(), attachmentId))
        .uploadedPartSize();
}

// The size of what has arrived is also the next offset, so a piece may be shorter than asked for.
// Only an empty piece ends the loop, which costs one more request after the last byte.
QByteArray Member::download(qint64 attachmentId, int pieceSize) {
    QByteArray content;
    while (true) {
        const auto response = ask<AttachmentChunkResponse>(
            AttachmentChunkRequest(Request::nextRequestId(), attachmentId, content.size(), pieceSize));
        if (response.data().isEmpty())
            return content;
        content += response.data();
    }
}

Attachment Member::find(qint64 attachmentId) {
    const AttachmentSet attachments =
        ask<AttachmentsResponse>(AttachmentsRequest(Request::nextRequestId(), {attachmentId})).attachments();
    return attachments.isEmpty() ? Attachment() : *attachments.begin();
}

// Asks the server anew on each try and returns false when a minute has passed without the state.
bool Member::waitForState(qint64 attachmentId, const AttachmentState& state) {
    return QTest::qWaitFor([&] { return find(attachmentId).attachmentState() == state; }, 60'000);
}
