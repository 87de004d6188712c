#pragma once

#include "HostPort.h"
#include "core/NetworkMessageType.h"

#include <functional>

// One client that sends a large file to a room and fetches it again, with a few chunks under way.
class FileTransfer {
public:
    static constexpr qint64 FileSize = 1024 * 1024 * 1024;

    FileTransfer(const HostPort& server, const QString& userName, qint64 roomId);

    // Returns when the server has everything.
    void upload();
    void waitUntilVerified() const;
    void download(bool isCompressed);

private:
    // Asks for one chunk after the other.
    void transfer(bool isCompressed, client_server_protocol::NetworkMessageType answerType,
                  const std::function<QByteArray(qint64 offset)>& createRequestFrame) const;

    const HostPort m_server;
    const QString m_userName;
    const QByteArray m_chunk;
    qint64 m_attachmentId;
};
