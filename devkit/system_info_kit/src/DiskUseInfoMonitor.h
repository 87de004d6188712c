#pragma once

#include "DiskUseInfo.h"

#include <QObject>

#include <memory>

namespace system_info_kit_impl {
class DiskUseInfoWorker;
}

// The disk use of one path, measured about once a second on a thread of its own.
class DiskUseInfoMonitor : public QObject {
    Q_OBJECT

public:
    DiskUseInfoMonitor(const QString& path, QObject* parent);

    // The latest sample; null until the first has come.
    const DiskUseInfo& info() const { return m_info; }

Q_SIGNALS:
    // There is a new sample.
    void changed();

private:
    void setInfo(const DiskUseInfo& info);

    DiskUseInfo m_info;
    const std::shared_ptr<system_info_kit_impl::DiskUseInfoWorker> m_worker;
};
