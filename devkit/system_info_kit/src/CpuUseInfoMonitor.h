#pragma once

#include "CpuUseInfo.h"

#include <QObject>

#include <memory>

namespace system_info_kit_impl {
class CpuUseInfoWorker;
}

// The use of the processors, measured about once a second on a thread of its own.
class CpuUseInfoMonitor : public QObject {
    Q_OBJECT

public:
    explicit CpuUseInfoMonitor(QObject* parent);

    // The latest sample; null until the first has come.
    const CpuUseInfo& info() const { return m_info; }

Q_SIGNALS:
    // There is a new sample.
    void changed();

private:
    void setInfo(const CpuUseInfo& info);

    CpuUseInfo m_info;
    const std::shared_ptr<system_info_kit_impl::CpuUseInfoWorker> m_worker;
};
