#pragma once

#include <QByteArray>
#include <QMap>
#include <QString>

class ZipUtil {
public:
    // All files of the archive by their path, "/" between its parts.
    // False, and no change of the output, when anything in the archive is damaged.
    static bool extractToMemory(const QByteArray& archive, QMap<QString, QByteArray>* files);
};
