/*
 * Unpacks a ZIP archive held in memory into a map from path to content. openArchive() wraps the
 * bytes without copying them, so they must outlive the archive. The files are collected in a local
 * map first, so that a failure leaves the caller's map untouched.
 */
#include "ZipUtil.h"

#include <QDebug>

#include <zip.h>

#include <memory>

namespace {

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

Archive openArchive(const QByteArray& bytes) {
    Archive none(nullptr, zip_discard);
    // An empty file would pass as an empty archive.
    zip_source_t* source =
        bytes.isEmpty() ? nullptr : zip_source_buffer_create(bytes.constData(), bytes.size(), 0, nullptr);
    if (!source) {
        qDebug() << "Failed to open ZIP from memory";
        return none;
    }

    zip_error_t error;
    zip_error_init(&error);
    Archive archive(zip_open_from_source(source, ZIP_RDONLY, &error), zip_discard);
    if (!archive) {
        qCritical() << "Cannot open zip archive:" << zip_error_strerror(&error);
        // Only a successful open hands the source over to the archive; after a failure it is still
        // ours to free.
        zip_source_free(source);
    }
    zip_error_fini(&error);
    return archive;
}

bool extractFile(zip_t* archive, zip_uint64_t index, QByteArray* content) {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive, index, 0),
                                                                  zip_fclose);
    if (!file)
        return false;
    // Read to the end and not by the size that the archive claims: the checksum is tested only there.
    QByteArray piece(64 * 1024, Qt::Uninitialized);
    zip_int64_t length = 0;
    while ((length = zip_fread(file.get(), piece.data(), piece.size())) > 0)
        content->append(piece.constData(), length);
    // 0 is the end of the file, a negative length an error such as a wrong checksum. The content
    // may then hold a part of the file.
    return length == 0;
}

} // namespace

bool ZipUtil::extractToMemory(const QByteArray& bytes, QMap<QString, QByteArray>* files) {
    const Archive archive = openArchive(bytes);
    if (!archive)
        return false;

    QMap<QString, QByteArray> extracted;
    const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const QString path =
            QString::fromLocal8Bit(zip_get_name(archive.get(), i, ZIP_FL_ENC_RAW)).replace(u'\\', u'/');
        // Entries for directories have no content. The test must follow the replacement, which
        // turns "docs\" into "docs/".
        if (path.endsWith(u'/'))
            continue;
        QByteArray content;
        if (!extractFile(archive.get(), i, &content)) {
            qCritical() << "Cannot extract from zip archive:" << path;
            return false;
        }
        // When two entries have the same path after the replacement, the later one wins.
        extracted.insert(path, content);
    }
    *files = extracted;
    return true;
}
