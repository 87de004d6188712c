#include "AttachmentFilePool.h"

#include "AttachmentStorageUtil.h"
#include "FileUtil.h"
#include "core/MessageLimits.h"

#include <QFileInfo>

namespace attachment_file_storage_impl {

namespace {

constexpr qint64 IdleTimeoutMillis = 5000;

bool writeFile(const QString& path, const QByteArray& data) {
    if (AttachmentStorageUtil::ensurePath(QFileInfo(path).absolutePath()) && FileUtil::writeAll(path, data))
        return true;
    QFile::remove(path); // half of it would pass for the whole
    return false;
}

} // namespace

AttachmentFile* AttachmentFilePool::getOrCreateAttachmentFile(qint64 attachmentId) {
    const auto [entry, isNew] = m_openFiles.try_emplace(attachmentId, filePath(attachmentId));
    OpenFile& openFile = entry->second;
    if (isNew) {
        openFile.idleTimer.setSingleShot(true);
        connect(&openFile.idleTimer, &GreenTimer::timeout, this,
                [this, attachmentId] { m_openFiles.erase(attachmentId); });
    }
    openFile.idleTimer.start(IdleTimeoutMillis);
    return &openFile.file;
}

std::optional<qint64> AttachmentFilePool::fileSize(qint64 attachmentId) const {
    const QFileInfo info(filePath(attachmentId));
    return info.isFile() ? std::optional(info.size()) : std::nullopt;
}

bool AttachmentFilePool::setAttachment(qint64 attachmentId, const QByteArray& data) {
    m_openFiles.erase(attachmentId);
    return writeFile(filePath(attachmentId), data);
}

bool AttachmentFilePool::setAttachment(qint64 attachmentId, const QString& sourceFilePath) {
    const QString path = filePath(attachmentId);
    return QFile::exists(sourceFilePath) &&
           AttachmentStorageUtil::ensurePath(QFileInfo(path).absolutePath()) &&
           QFile::copy(sourceFilePath, path);
}

bool AttachmentFilePool::deleteAttachmentFile(qint64 attachmentId) {
    m_openFiles.erase(attachmentId);
    return AttachmentStorageUtil::deleteFile(filePath(attachmentId));
}

bool AttachmentFilePool::setThumbnail(qint64 attachmentId, const QByteArray& data) const {
    // Nobody could ever fetch a larger one.
    return data.size() <= client_server_protocol::MessageLimits::MaxFileDataSize &&
           writeFile(AttachmentStorageUtil::thumbnailFilePathName(attachmentId, m_attachmentsDirPath), data);
}

std::optional<QByteArray> AttachmentFilePool::thumbnail(qint64 attachmentId) const {
    const QString path = AttachmentStorageUtil::thumbnailFilePathName(attachmentId, m_attachmentsDirPath);
    QByteArray data;
    return QFileInfo(path).isFile() && FileUtil::readAll(path, &data) ? std::optional(data) : std::nullopt;
}

QString AttachmentFilePool::filePath(qint64 attachmentId) const {
    return AttachmentStorageUtil::attachmentFilePathName(attachmentId, m_attachmentsDirPath);
}

} // namespace attachment_file_storage_impl
