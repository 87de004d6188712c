#include "FileTreeIterator.h"

#include <QDir>

FileTreeIterator::FileTreeIterator(const QList<QString>& rootPaths) : m_rootPaths(rootPaths) {
    seekToBegin();
}

void FileTreeIterator::seekToBegin() {
    m_levels = {QList<QFileInfo>(m_rootPaths.cbegin(), m_rootPaths.cend())};
}

QFileInfo FileTreeIterator::next() {
    while (!m_levels.isEmpty()) {
        if (m_levels.last().isEmpty()) {
            m_levels.removeLast();
            continue;
        }
        const QFileInfo entry = m_levels.last().takeFirst();
        if (!entry.exists())
            continue;
        if (entry.isDir())
            m_levels.append(
                QDir(entry.absoluteFilePath())
                    .entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot, QDir::Name | QDir::IgnoreCase));
        return entry;
    }
    return QFileInfo();
}
