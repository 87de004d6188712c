#pragma once

#include <QSemaphore>
#include <QThread>

#include <functional>

namespace system_info_kit_impl {

// Takes a sample about once a second, from its start until it is destroyed. One that takes long is taken
// less often.
class SamplingThread : public QThread {
public:
    // A long sample has to look for isInterruptionRequested().
    SamplingThread(const QString& name, const std::function<void()>& takeSample);
    // Returns when the last sample has ended.
    ~SamplingThread() override;

private:
    void run() override;

    const std::function<void()> m_takeSample;
    QSemaphore m_end;
};

} // namespace system_info_kit_impl
