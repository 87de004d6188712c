#pragma once

#include <QIODevice>

class QFile;

// Whole files at once. Each failure is logged here, so callers only act on it.
class FileUtil {
public:
    // An open file that the caller owns, or null.
    static QFile* open(const QString& path, QIODeviceBase::OpenMode mode, QObject* parent);

    // False, and no change of the output, when the file cannot be read to its end.
    static bool readAll(const QString& path, QByteArray* data);
    static bool writeAll(const QString& path, const QByteArray& data);
};
