#pragma once

#include "Attachment.h"
#include "ProtocolClient.h"

class ServerProcess;

// One member of a room, with the requests about files that a client program sends.
class Member : public ProtocolClient {
public:
    Member(const ServerProcess& server, const QString& userName);

    // Up to where its first chunk can come.
    qint64 announceFile(qint64 roomId, const QByteArray& content, const QByteArray& checksummed);
    qint64 announceFile(qint64 roomId, const QByteArray& content) {
        return announceFile(roomId, content, content);
    }

    QString append(qint64 attachmentId, qint64 offset, const QByteArray& chunk);
    // The rest of the file, until something goes wrong.
    QString upload(qint64 attachmentId, const QByteArray& content, qint64 offset = 0);
    qint64 uploadedSize(qint64 attachmentId);
    QByteArray download(qint64 attachmentId, int pieceSize);

    // Null when it is gone.
    Attachment find(qint64 attachmentId);
    bool waitForState(qint64 attachmentId, const AttachmentState& state);
};
