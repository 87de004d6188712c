/*
 * Sends a large file to the server and fetches it back, several chunks at a time. The constructor
 * creates the attachment and announces its checksum; after that come upload, waitUntilVerified and
 * download, in this order. Both directions share transfer, which logs in on a connection of its
 * own and differs only in the request it sends and the type of answer it counts.
 */
#include "FileTransfer.h"

#include "AttachmentSet.h"
#include "Patience.h"
#include "ProtocolClient.h"
#include "attachment/AttachmentsRequest.h"
#include "attachment/AttachmentsResponse.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/create/CreateAttachmentResponse.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/update/SetAttachmentFileChecksumRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCryptographicHash>
#include <QRandomGenerator>
#include <QThread>
#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr qint64 ChunkSize = 1024 * 1024;
constexpr int UnderWayCount = 4;

// As in a film or an archive, nothing is left to compress.
QByteArray randomChunk() {
    QByteArray chunk(ChunkSize, Qt::Uninitialized);
    auto* numbers = reinterpret_cast<quint32*>(chunk.data());
    // The fixed seed yields the same bytes in every run.
    QRandomGenerator(1).fillRange(numbers, ChunkSize / qint64(sizeof(quint32)));
    return chunk;
}

// The file is one chunk over and over, so its checksum can be computed without ever holding the
// file in memory.
QByteArray checksumOfRepeated(const QByteArray& chunk) {
    QCryptographicHash hash(QCryptographicHash::Sha1);
    for (qint64 size = 0; size < FileTransfer::FileSize; size += ChunkSize)
        hash.addData(chunk);
    return hash.result();
}

quint16 typeOf(const QByteArray& message) {
    // In a compressed message the mark comes first and the actual type follows in the next two
    // bytes.
    const auto type = qFromLittleEndian<quint16>(message.constData());
    return type == NetworkMessageType::NetworkMessageWithCompressedArgsDataMark
               ? qFromLittleEndian<quint16>(message.constData() + sizeof(type))
               : type;
}

} // namespace

FileTransfer::FileTransfer(const HostPort& server, const QString& userName, qint64 roomId)
    : m_server(server), m_userName(userName), m_chunk(randomChunk()) {
    ProtocolClient client(server);
    client.logIn(userName);
    // The attachment belongs to a text message, which is created first, while the arguments are
    // put together.
    m_attachmentId = client
                         .ask<CreateAttachmentResponse>(CreateAttachmentRequest(
                             Request::nextRequestId(), roomId,
                             client.createTextMessage(roomId, u"Here is the film."_s), u"film"_s, FileSize))
                         .attachment()
                         .attachmentId();
    client.ask<SetAttachmentFileChecksumResponse>(SetAttachmentFileChecksumRequest(
        Request::nextRequestId(), m_attachmentId, checksumOfRepeated(m_chunk)));
}

void FileTransfer::upload() {
    transfer(false, NetworkMessageType::AppendAttachmentChunkResponse, [this](qint64 offset) {
        return AppendAttachmentChunkRequest(Request::nextRequestId(), m_attachmentId, offset, m_chunk)
            .toFrame(false);
    });
}

void FileTransfer::waitUntilVerified() const {
    ProtocolClient client(m_server);
    client.logIn(m_userName);
    const AttachmentsRequest request(Request::nextRequestId(), {m_attachmentId});
    // Asks again every 50 ms until the server reports the file as ready. The deadline covers the
    // whole wait.
    for (const QDeadlineTimer deadline(PatienceMillis);
         client.ask<AttachmentsResponse>(request).attachments().begin()->attachmentState() !=
         AttachmentState::ReadyForDownloadFromServerToClient;
         QThread::msleep(50)) {
        if (deadline.hasExpired())
            qFatal("The file has not arrived as it was sent.");
        client.takeMessages();
    }
}

void FileTransfer::download(bool isCompressed) {
    transfer(isCompressed, NetworkMessageType::AttachmentChunkResponse, [this](qint64 offset) {
        return AttachmentChunkRequest(Request::nextRequestId(), m_attachmentId, offset, ChunkSize)
            .toFrame(false);
    });
}

void FileTransfer::transfer(bool isCompressed, NetworkMessageType answerType,
                            const std::function<QByteArray(qint64 offset)>& createRequestFrame) const {
    ProtocolClient client(m_server, isCompressed);
    client.logIn(m_userName);
    const std::unique_ptr<ProtocolConnection> connection = client.takeConnection();
    qint64 requestedSize = 0;
    qint64 answeredSize = 0;
    const auto requestNext = [&] {
        // The exchange returns the old value as the offset and moves on by a chunk: 0, then
        // 1048576, and so on. At the end of the file nothing more is sent.
        if (requestedSize < FileSize)
            connection->send(createRequestFrame(std::exchange(requestedSize, requestedSize + ChunkSize)));
    };
    QObject::connect(connection.get(), &ProtocolConnection::frameReceived, [&](const QByteArray& message) {
        if (typeOf(message) != answerType.value())
            return;
        // An answer counts as a full chunk whatever it contains. It also triggers one further
        // request, so four stay under way until the file runs out.
        answeredSize += ChunkSize;
        requestNext();
    });
    for (int i = 0; i < UnderWayCount; ++i)
        requestNext();
    while (answeredSize < FileSize) {
        // The deadline starts anew with each wait, so it limits the silence of the server and not
        // the length of the transfer.
        if (!connection->waitForFrames(QDeadlineTimer(PatienceMillis)))
            qFatal("The server leaves the file behind.");
    }
}
