#include "FileWatcher.h"

#include <QDateTime>
#include <QFileInfo>

FileWatcher::FileWatcher(const QString& path, QObject* parent)
    : QObject(parent), m_timer(this), m_path(path), m_modificationTime(readModificationTime()) {
    connect(&m_timer, &GreenTimer::timeout, this, &FileWatcher::service);
    m_timer.start(1000);
}

std::optional<qint64> FileWatcher::readModificationTime() const {
    const QFileInfo file(m_path);
    if (!file.isFile())
        return std::nullopt;
    return file.lastModified().toMSecsSinceEpoch();
}

void FileWatcher::service() {
    const auto before = std::exchange(m_modificationTime, readModificationTime());
    if (before == m_modificationTime)
        return;
    if (!before)
        Q_EMIT fileCreated();
    else if (!m_modificationTime)
        Q_EMIT fileDeleted();
    else
        Q_EMIT fileTouched();
    Q_EMIT fileEitherCreatedOrDeletedOrTouched();
}
