#pragma once

#include <QString>

// What a file or a directory takes, and what there is on its volume; in bytes.
class DiskUseInfo {
public:
    DiskUseInfo() = default;
    DiskUseInfo(const QString& path, qint64 totalSpace, qint64 freeSpace, qint64 spaceUsedByPath)
        : m_isNull(false),
          m_path(path),
          m_totalSpace(totalSpace),
          m_freeSpace(freeSpace),
          m_spaceUsedByPath(spaceUsedByPath) {}

    bool isNull() const { return m_isNull; }
    const QString& path() const { return m_path; }
    qint64 totalSpace() const { return m_totalSpace; }
    qint64 freeSpace() const { return m_freeSpace; }
    qint64 spaceUsedByPath() const { return m_spaceUsedByPath; }

private:
    bool m_isNull = true;
    QString m_path;
    qint64 m_totalSpace = 0;
    qint64 m_freeSpace = 0;
    qint64 m_spaceUsedByPath = 0;
};
