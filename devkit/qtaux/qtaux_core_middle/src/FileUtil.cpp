/*
 * Reads and writes files as a whole and logs what fails. open() and readAll() log their own
 * failures, while writeBytes() stays silent and leaves that to writeAll(). Written data counts as
 * stored only after it has been synced to disk.
 */
#include "FileUtil.h"

#include <QDebug>
#include <QFile>

#include <memory>

#include <unistd.h>

namespace {

bool writeBytes(QFile* file, QByteArrayView bytes) {
    while (!bytes.isEmpty()) {
        const qint64 written = file->write(bytes.data(), bytes.size());
        // Zero counts as a failure too, or the loop would never end.
        if (written <= 0)
            return false;
        bytes = bytes.sliced(written);
    }
    // The last bytes may still wait in memory: a full disk shows only here, and a power cut would take them
    // all.
    return file->flush() && fdatasync(file->handle()) == 0;
}

} // namespace

QFile* FileUtil::open(const QString& path, QIODeviceBase::OpenMode mode, QObject* parent) {
    // On failure the unique_ptr deletes the file, which also removes it from its parent.
    auto file = std::make_unique<QFile>(path, parent);
    if (file->open(mode))
        return file.release();
    qCritical() << "Failed to open File: " << path << mode;
    return nullptr;
}

bool FileUtil::readAll(const QString& path, QByteArray* data) {
    QFile file(path);
    if (!file.exists()) {
        qCritical() << "File does not exist:" << path << ".";
        return false;
    }
    if (!file.open(QIODeviceBase::ReadOnly)) {
        qCritical() << "Cannot open file:" << path << ";" << file.errorString();
        return false;
    }

    QByteArray content;
    content.reserve(file.size());
    QByteArray piece(1024 * 1024, Qt::Uninitialized);
    qint64 length = 0;
    // Reads until 0 and not up to size(), which is only a hint for reserve(): some files, such as
    // those in /proc, report 0.
    while ((length = file.read(piece.data(), piece.size())) > 0)
        content.append(piece.constData(), length);
    if (length < 0) {
        qCritical() << "Cannot read file:" << path << ";" << file.errorString();
        return false;
    }
    *data = content;
    return true;
}

bool FileUtil::writeAll(const QString& path, const QByteArray& data) {
    const std::unique_ptr<QFile> file(
        open(path, QIODeviceBase::WriteOnly | QIODeviceBase::Truncate, nullptr));
    if (!file)
        return false;
    // Opening has already truncated the file, so a failure here leaves it empty or partly written.
    // Empty data is valid and gives an empty file.
    if (writeBytes(file.get(), data))
        return true;
    qCritical() << "Error write to File:" << path;
    return false;
}
