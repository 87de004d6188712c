/*
 * Turns attachment ids into paths and does the folder work around them. The path has two levels of
 * folders below the one for all attachments, and deleteFile() relies on that depth when it clears
 * up.
 */
#include "AttachmentStorageUtil.h"

#include <QCryptographicHash>
#include <QDir>
#include <QtEndian>

#include <limits>

#include <sys/statvfs.h>

using namespace Qt::StringLiterals;

namespace attachment_file_storage_impl {

QString AttachmentStorageUtil::attachmentFilePathName(qint64 attachmentId,
                                                      const QString& attachmentsDirPath) {
    // A fixed byte order gives the same path on every machine; another one would lose the files
    // already stored.
    const qint64 littleEndianId = qToLittleEndian(attachmentId);
    const QByteArray idBytes(reinterpret_cast<const char*>(&littleEndianId), sizeof littleEndianId);
    const QString hash =
        QString::fromLatin1(QCryptographicHash::hash(idBytes, QCryptographicHash::Sha1).toHex());
    // The 40 digits are split into 2, 2 and 36: a hash that begins with a1b2c3 gives a1/b2/c3 and
    // so on. This spreads the files over up to 65536 folders.
    return u"%1/%2/%3/%4"_s.arg(attachmentsDirPath, hash.first(2), hash.sliced(2, 2), hash.sliced(4));
}

QString AttachmentStorageUtil::thumbnailFilePathName(qint64 attachmentId, const QString& attachmentsDirPath) {
    return attachmentFilePathName(attachmentId, attachmentsDirPath) + "_thumb.png"_L1;
}

qint64 AttachmentStorageUtil::freeSize(const QString& dirPath) {
    // The parent stands in while the folder itself is missing, as it is before the first file and
    // after deleteFile() has removed the last.
    for (const QString& path : {dirPath, QFileInfo(dirPath).absolutePath()}) {
        struct statvfs disk;
        if (statvfs(QFile::encodeName(path).constData(), &disk) == 0)
            return qint64(disk.f_bavail) * qint64(disk.f_frsize);
    }
    return std::numeric_limits<qint64>::max(); // the next write will tell
}

bool AttachmentStorageUtil::ensurePath(const QString& dirPath) {
    // A relative path would depend on the working directory, so it is refused.
    return QDir::isAbsolutePath(dirPath) && QDir().mkpath(dirPath);
}

bool AttachmentStorageUtil::deleteFile(const QString& filePath) {
    // The two hash folders and the one above them. The loop stops at the first folder that still
    // holds something.
    constexpr int folderLevels = 3; // up to the folder of all attachments
    if (!QFile::exists(filePath))
        return true;
    if (!QFile::remove(filePath))
        return false;
    QString dirPath = QFileInfo(filePath).absolutePath();
    // Only empty folders can be removed.
    for (int level = 0; level < folderLevels && QDir().rmdir(dirPath); ++level)
        dirPath = QFileInfo(dirPath).absolutePath();
    return true;
}

} // namespace attachment_file_storage_impl
