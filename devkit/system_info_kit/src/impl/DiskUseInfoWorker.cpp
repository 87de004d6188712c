/*
 * Measures a path and its volume on a sampling thread and sends each result by signal. Callers
 * that ask for the same path share a worker, found in a static table by the path as it is spelled.
 */
#include "DiskUseInfoWorker.h"

#include <QDirIterator>
#include <QStorageInfo>

using namespace Qt::StringLiterals;

namespace system_info_kit_impl {

std::shared_ptr<DiskUseInfoWorker> DiskUseInfoWorker::getOrCreateInstance(const QString& path) {
    static QHash<QString, std::weak_ptr<DiskUseInfoWorker>> workers;
    // The table holds weak pointers, so it keeps no worker alive. An entry whose worker has ended
    // is filled again by the next call for its path.
    std::weak_ptr<DiskUseInfoWorker>& current = workers[path];
    std::shared_ptr<DiskUseInfoWorker> worker = current.lock();
    if (!worker) {
        worker = std::make_shared<DiskUseInfoWorker>(path);
        current = worker;
    }
    return worker;
}

DiskUseInfoWorker::DiskUseInfoWorker(const QString& path)
    : m_path(path), m_thread(u"DiskUseInfoWorker"_s, [this] { Q_EMIT diskUseInfoChanged(fetch()); }) {}

DiskUseInfo DiskUseInfoWorker::fetch() const {
    const QFileInfo file(m_path);
    // A path that doesn't exist gives a null result, which is how monitors learn that a file is
    // gone.
    if (!file.exists())
        return DiskUseInfo();
    const QStorageInfo volume(file.path());
    return DiskUseInfo(m_path, volume.bytesTotal(), volume.bytesAvailable(),
                       file.isDir() ? spaceUsedByDirectory() : file.size());
}

qint64 DiskUseInfoWorker::spaceUsedByDirectory() const {
    qint64 sum = 0;
    // Hidden files are left out as well, since QDir::Hidden isn't set, and links to directories
    // aren't followed.
    QDirIterator files(m_path, QDir::Files | QDir::NoSymLinks, QDirIterator::Subdirectories);
    // The destructor of the thread waits for the sample, so a long walk has to stop when asked,
    // with the sum so far.
    while (files.hasNext() && !m_thread.isInterruptionRequested()) {
        files.next();
        sum += files.fileInfo().size();
    }
    return sum;
}

} // namespace system_info_kit_impl
