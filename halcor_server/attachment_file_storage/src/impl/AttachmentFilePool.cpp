/*
 * Finds the file of an attachment by its id and keeps a limited number of them open between
 * chunks. Chunks go through getOrCreateAttachmentFile(), which restarts the idle timer and notes
 * the use; whole files and thumbnails are handled by path. Whatever replaces or deletes a file
 * drops its open entry first. Writes of every kind ask hasRoom() before they begin, reads and
 * deletions don't. There are no locks, so all calls must come from one thread.
 */
#include "AttachmentFilePool.h"

#include "AttachmentStorageUtil.h"
#include "FileUtil.h"
#include "core/MessageLimits.h"

#include <QFileInfo>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace attachment_file_storage_impl {

namespace {

// Counted from the last use, as each chunk starts the timer again.
constexpr qint64 IdleTimeoutMillis = 5000;
constexpr size_t MaxOpenFiles = 64;
// 67108864 bytes. With exactly that much free, files are still stored; with one byte less they
// aren't.
constexpr qint64 ReservedSize = 64 * 1024 * 1024;

} // namespace

AppendAttachmentChunkError
AttachmentFilePool::writeAttachmentChunk(qint64 attachmentId, qint64 chunkOffset, QByteArrayView chunkData,
                                         qint64 attachmentFileSizeReportedByClient) {
    // Asked for each chunk and before the file is opened, so a nearly full disk gets no new
    // folders or empty files.
    if (!hasRoom())
        return AppendAttachmentChunkError::FileWriteError;
    return getOrCreateAttachmentFile(attachmentId)
        ->writeAttachmentChunk(chunkOffset, chunkData, attachmentFileSizeReportedByClient);
}

bool AttachmentFilePool::readAttachmentChunk(qint64 attachmentId, qint64 chunkOffset, qint64 chunkLength,
                                             QByteArray* chunkData) {
    return getOrCreateAttachmentFile(attachmentId)->readAttachmentChunk(chunkOffset, chunkLength, chunkData);
}

AttachmentFile* AttachmentFilePool::getOrCreateAttachmentFile(qint64 attachmentId) {
    // Only a file that isn't open yet needs a place: the 65th closes another one, while a chunk
    // for one of the 64 closes nothing.
    if (m_openFiles.size() == MaxOpenFiles && !m_openFiles.contains(attachmentId))
        closeUnusedForLongest();
    const auto [entry, isNew] = m_openFiles.try_emplace(attachmentId, filePath(attachmentId));
    OpenFile& openFile = entry->second;
    // Once per entry; connecting at every use would pile up connections on the same timer.
    if (isNew) {
        openFile.idleTimer.setSingleShot(true);
        connect(&openFile.idleTimer, &GreenTimer::timeout, this,
                [this, attachmentId] { m_openFiles.erase(attachmentId); });
    }
    openFile.idleTimer.start(IdleTimeoutMillis);
    // A counter gives each use a number of its own, so the order has no ties and doesn't depend on
    // the clock.
    openFile.lastUse = ++m_useCount;
    // The map doesn't move its elements, so the pointer holds until this entry is erased. Callers
    // use it at once and don't keep it.
    return &openFile.file;
}

// The descriptors are there for everybody's connections and for the database, too.
void AttachmentFilePool::closeUnusedForLongest() {
    // Needs at least one entry, as erasing end() is undefined; the only caller comes with a full
    // map. Looking through 64 entries is cheap beside opening a file.
    m_openFiles.erase(
        std::min_element(m_openFiles.begin(), m_openFiles.end(), [](const auto& left, const auto& right) {
            return left.second.lastUse < right.second.lastUse;
        }));
}

std::optional<qint64> AttachmentFilePool::fileSize(qint64 attachmentId) const {
    const QFileInfo info(filePath(attachmentId));
    return info.isFile() ? std::optional(info.size()) : std::nullopt;
}

bool AttachmentFilePool::setAttachment(qint64 attachmentId, const QByteArray& data) {
    // An open file would go on pointing to the old content after the rename, and later chunks
    // would be lost in it.
    m_openFiles.erase(attachmentId);
    return writeFile(filePath(attachmentId), data);
}

bool AttachmentFilePool::setAttachment(qint64 attachmentId, const QString& sourceFilePath) {
    const QString path = filePath(attachmentId);
    // QFile::copy() doesn't overwrite, so this fails if the attachment has a file already, unlike
    // the variant with data. The source is checked before any folder is created.
    return hasRoom() && QFile::exists(sourceFilePath) &&
           AttachmentStorageUtil::ensurePath(QFileInfo(path).absolutePath()) &&
           QFile::copy(sourceFilePath, path);
}

bool AttachmentFilePool::deleteAttachmentFile(qint64 attachmentId) {
    // While it is open, a deleted file keeps its space on the disk.
    m_openFiles.erase(attachmentId);
    // First, as the last file takes its folders along.
    const bool isThumbnailDeleted = AttachmentStorageUtil::deleteFile(thumbnailPath(attachmentId));
    // The call stands on the left of && so that the file is deleted even if its thumbnail couldn't
    // be.
    return AttachmentStorageUtil::deleteFile(filePath(attachmentId)) && isThumbnailDeleted;
}

bool AttachmentFilePool::setThumbnail(qint64 attachmentId, const QByteArray& data) {
    // Nobody could ever fetch a larger one.
    return data.size() <= client_server_protocol::MessageLimits::MaxFileDataSize &&
           writeFile(thumbnailPath(attachmentId), data);
}

std::optional<QByteArray> AttachmentFilePool::thumbnail(qint64 attachmentId) const {
    const QString path = thumbnailPath(attachmentId);
    QByteArray data;
    // A thumbnail that is missing and one that can't be read give the same empty result.
    return QFileInfo(path).isFile() && FileUtil::readAll(path, &data) ? std::optional(data) : std::nullopt;
}

QString AttachmentFilePool::filePath(qint64 attachmentId) const {
    return AttachmentStorageUtil::attachmentFilePathName(attachmentId, m_attachmentsDirPath);
}

QString AttachmentFilePool::thumbnailPath(qint64 attachmentId) const {
    return AttachmentStorageUtil::thumbnailFilePathName(attachmentId, m_attachmentsDirPath);
}

bool AttachmentFilePool::hasRoom() {
    const bool isFull = AttachmentStorageUtil::freeSize(m_attachmentsDirPath) < ReservedSize;
    // Logged once when the disk gets full, not for each refused chunk. The flag falls back when
    // there is room again, so the next time is logged, too.
    if (isFull && !m_isFullDiskReported)
        qCritical() << "The disk is nearly full, so no more files are stored:" << m_attachmentsDirPath;
    m_isFullDiskReported = isFull;
    return !isFull;
}

bool AttachmentFilePool::writeFile(const QString& path, const QByteArray& data) {
    // What is there stays until the new file is whole.
    const QString newPath = path + ".new"_L1;
    // The new file lies in the same folder, hence on the same file system, where std::rename()
    // replaces the old one in a single step. QFile::rename() would refuse an existing target.
    if (hasRoom() && AttachmentStorageUtil::ensurePath(QFileInfo(path).absolutePath()) &&
        FileUtil::writeAll(newPath, data) &&
        std::rename(QFile::encodeName(newPath).constData(), QFile::encodeName(path).constData()) == 0)
        return true;
    QFile::remove(newPath);
    return false;
}

} // namespace attachment_file_storage_impl
