#pragma once

#include <QFileInfo>
#include <QList>
#include <QString>

// Walks directory trees: each root and directory comes before its contents, and those by name.
class FileTreeIterator {
public:
    explicit FileTreeIterator(const QList<QString>& rootPaths);

    void seekToBegin();
    // The next file or directory; one without a path at the end.
    QFileInfo next();

private:
    QList<QString> m_rootPaths;
    QList<QList<QFileInfo>> m_levels; // what is still to come, the deepest directory last
};
