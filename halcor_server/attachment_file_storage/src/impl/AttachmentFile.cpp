/*
 * Writes and reads pieces of one file through a single QFile, which is opened when first needed. A
 * file opened for writing serves reads as well, while one opened for reading is closed and opened
 * anew before a write. Both directions share one file position, so each operation seeks first. A
 * write keeps the file free of gaps and leaves it ending at the chunk's offset if the data can't
 * be stored.
 */
#include "AttachmentFile.h"

#include "AttachmentStorageUtil.h"
#include "core/MessageLimits.h"

#include <QDebug>
#include <QFileInfo>

using client_server_protocol::MessageLimits;

namespace attachment_file_storage_impl {

AppendAttachmentChunkError AttachmentFile::writeAttachmentChunk(qint64 chunkOffset, QByteArrayView chunkData,
                                                                qint64 attachmentFileSizeReportedByClient) {
    if (!openForWriting())
        return AppendAttachmentChunkError::FileWriteError;

    const qint64 size = m_file.size();
    // An offset equal to the size appends. A larger one would leave a gap of bytes that nobody has
    // sent.
    if (chunkOffset > size) {
        qCritical() << "Chunk offset is greater than file size:" << m_file.fileName()
                    << "; chunkOffset:" << chunkOffset << "; m_file.size():" << size;
        return AppendAttachmentChunkError::WrongChunkOffsetError;
    }
    // With 3000 bytes in the file, a chunk of 1000 at offset 2000 first cuts it to 2000, then
    // brings it back to 3000. Whatever followed the offset has to be sent again.
    if (chunkOffset < size && !m_file.resize(chunkOffset)) {
        qCritical() << "Cannot resize file:" << m_file.fileName() << ";" << m_file.errorString()
                    << "; chunkOffset:" << chunkOffset << "; m_file.size():" << size;
        return AppendAttachmentChunkError::FileWriteError;
    }
    // The file ends at the offset by now, which is why the offset is logged as its size. For a
    // file of 1000 bytes, 400 at offset 600 fit and 401 don't.
    if (chunkOffset + chunkData.size() > attachmentFileSizeReportedByClient) {
        qCritical() << "chunkData too long:" << m_file.fileName()
                    << "; attachmentFileSizeReportedByClient:" << attachmentFileSizeReportedByClient
                    << "; m_file.size():" << chunkOffset << "; chunkData.length():" << chunkData.size();
        return AppendAttachmentChunkError::ChunkDataTooLongError;
    }
    if (!seek(chunkOffset))
        return AppendAttachmentChunkError::FileWriteError;
    // One call may take only a part: if 600 of 1000 bytes were written, the next round goes on
    // with the other 400. An empty chunk writes nothing and succeeds.
    while (!chunkData.isEmpty()) {
        const qint64 written = m_file.write(chunkData.data(), chunkData.size());
        // Zero counts as a failure, too, or the loop might never end.
        if (written <= 0) {
            qCritical() << "Cannot write to the file:" << m_file.fileName() << ";" << m_file.errorString();
            m_file.resize(chunkOffset); // half a chunk would keep the last free bytes
            return AppendAttachmentChunkError::FileWriteError;
        }
        chunkData = chunkData.sliced(written);
    }
    return AppendAttachmentChunkError::NoError;
}

bool AttachmentFile::readAttachmentChunk(qint64 chunkOffset, qint64 chunkLength, QByteArray* chunkData) {
    if (chunkLength < 0 || !openForReading() || !seek(chunkOffset))
        return false;
    // Memory is taken for what is there, not for what somebody asks.
    const qint64 length = qBound<qint64>(0, m_file.size() - chunkOffset,
                                         qMin<qint64>(chunkLength, MessageLimits::MaxFileDataSize));
    // In a file of 1000 bytes, a request for 500 at offset 900 gets a length of 100, and one at
    // offset 1200 gets 0 instead of a negative length.
    QByteArray data(length, Qt::Uninitialized);
    const qint64 readLength = m_file.read(data.data(), length);
    if (readLength < 0) {
        qCritical() << "Cannot read from the file:" << m_file.fileName() << ";" << m_file.errorString()
                    << "; chunkLength:" << chunkLength << "; chunkOffset:" << chunkOffset;
        return false;
    }
    // The array was not initialised, so bytes that read() didn't fill must be cut off before
    // anybody gets them.
    data.truncate(readLength);
    *chunkData = std::move(data);
    return true;
}

bool AttachmentFile::openForWriting() {
    if (m_file.isWritable())
        return true;
    m_file.close(); // somebody has read it
    // Opening creates a missing file but not its folders. Read and write mode together also keep
    // what the file already holds, where write mode alone would empty it.
    const QString dirPath = QFileInfo(m_file).absolutePath();
    if (!AttachmentStorageUtil::ensurePath(dirPath)) {
        qCritical() << "Cannot create directory:" << dirPath;
        return false;
    }
    // Without a buffer, what was answered for is in the file, and a full disk shows at once.
    if (m_file.open(QIODeviceBase::ReadWrite | QIODeviceBase::Unbuffered))
        return true;
    qCritical() << "Cannot open the file for read/write:" << m_file.fileName() << ";" << m_file.errorString();
    return false;
}

bool AttachmentFile::openForReading() {
    // A file open for writing is readable as well and stays as it is. A missing file is not
    // created here, so reading it fails.
    if (m_file.isOpen() || m_file.open(QIODeviceBase::ReadOnly | QIODeviceBase::Unbuffered))
        return true;
    qCritical() << "Cannot open the file for reading:" << m_file.fileName() << ";" << m_file.errorString();
    return false;
}

bool AttachmentFile::seek(qint64 chunkOffset) {
    if (chunkOffset >= 0 && m_file.seek(chunkOffset))
        return true;
    qCritical() << "Cannot seek the file:" << m_file.fileName() << ";" << m_file.errorString()
                << "; chunkOffset:" << chunkOffset;
    return false;
}

} // namespace attachment_file_storage_impl
