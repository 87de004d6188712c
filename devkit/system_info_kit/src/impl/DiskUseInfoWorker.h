#pragma once

#include "DiskUseInfo.h"
#include "SamplingThread.h"

#include <memory>

namespace system_info_kit_impl {

// Measures for all monitors of one path, as long as one of them holds it.
class DiskUseInfoWorker : public QObject {
    Q_OBJECT

public:
    static std::shared_ptr<DiskUseInfoWorker> getOrCreateInstance(const QString& path);

    explicit DiskUseInfoWorker(const QString& path);

    // Connect to the signal first.
    void start() { m_thread.start(); }

Q_SIGNALS:
    void diskUseInfoChanged(const DiskUseInfo& info);

private:
    DiskUseInfo fetch() const;
    qint64 spaceUsedByDirectory() const;

    const QString m_path;
    SamplingThread m_thread; // the last member, so that it ends first
};

} // namespace system_info_kit_impl
