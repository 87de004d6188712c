#include "SvcVideoStreamData.h"

#include <algorithm>
#include <optional>

using namespace std::chrono_literals;

namespace {

constexpr int FirstWindowSize = 32;
constexpr double NewestFrameWeight = 0.05;

// Nothing when both were sent in the same millisecond. The client's times may be any numbers.
template <class FrameTimes>
std::optional<double> intervalDiff(const FrameTimes& from, const FrameTimes& to) {
    const double sendInterval = double((to.sentAt - from.sentAt).count());
    if (sendInterval <= 0)
        return std::nullopt;
    const double confirmationInterval = double(to.confirmedUtcMillis) - double(from.confirmedUtcMillis);
    return (confirmationInterval - sendInterval) / sendInterval;
}

} // namespace

bool SvcVideoStreamData::isValid(std::chrono::milliseconds now) const {
    return now - m_lastFrameAt <= 10s;
}

void SvcVideoStreamData::setRecommendedLayersCount(int count) {
    m_recommendedLayersCount = std::clamp(count, 1, MaxLayersCount);
}

void SvcVideoStreamData::updateStatistics(std::chrono::milliseconds sentAt, qint64 confirmedUtcMillis) {
    const FrameTimes previousFrame = std::exchange(m_lastFrame, {sentAt, confirmedUtcMillis});
    if (m_confirmedFramesCount == FirstWindowSize) {
        if (const std::optional<double> diff = intervalDiff(previousFrame, m_lastFrame))
            m_frameIntervalDiffEMA += NewestFrameWeight * (*diff - m_frameIntervalDiffEMA);
        return;
    }
    if (m_confirmedFramesCount == 0)
        m_firstFrame = m_lastFrame;
    if (++m_confirmedFramesCount == FirstWindowSize)
        m_frameIntervalDiffEMA = intervalDiff(m_firstFrame, m_lastFrame).value_or(0);
}
