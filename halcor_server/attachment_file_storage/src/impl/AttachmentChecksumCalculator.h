#pragma once

#include <QObject>

class AttachmentFileStorage;
class EngineEvent;
class HalcorServer;

namespace attachment_file_storage_impl {

// Compares an uploaded file with the checksum that its sender gave; what comes out is the attachment's new
// state. Its room hears how far a long comparison is.
class AttachmentChecksumCalculator : public QObject {
public:
    // Of a file that is complete. One that is being read already only gets its state back, which a full disk
    // may have taken.
    static void start(qint64 attachmentId, HalcorServer* server, AttachmentFileStorage* storage);

private:
    AttachmentChecksumCalculator(qint64 attachmentId, HalcorServer* server, AttachmentFileStorage* storage);

    void startAndDeleteWhenFinished();
    void onEngineEvent(const EngineEvent& event);
    void onFileHashCalculatorProgress(qint64 bytesDone);
    void onFileHashCalculatorFinished(const QByteArray& digest, const QString& errorText);
    void storeResult(const QByteArray& digest);
    void setFinalState(const QByteArray& digest);

    const qint64 m_attachmentId;
    HalcorServer* const m_server;
    const QString m_filePath;
};

} // namespace attachment_file_storage_impl
