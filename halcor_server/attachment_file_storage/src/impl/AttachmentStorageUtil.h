#pragma once

#include <QString>

namespace attachment_file_storage_impl {

// Where files lie, and their folders.
class AttachmentStorageUtil {
public:
    // Made from the id alone: no text from a client becomes part of a path.
    static QString attachmentFilePathName(qint64 attachmentId, const QString& attachmentsDirPath);
    static QString thumbnailFilePathName(qint64 attachmentId, const QString& attachmentsDirPath);

    // For those who are not root, on the disk of this folder, which need not exist yet.
    static qint64 freeSize(const QString& dirPath);
    // Creates the folder with its parents when it is missing.
    static bool ensurePath(const QString& dirPath);
    // True also when there is none. Folders that are empty then go, too.
    static bool deleteFile(const QString& filePath);
};

} // namespace attachment_file_storage_impl
