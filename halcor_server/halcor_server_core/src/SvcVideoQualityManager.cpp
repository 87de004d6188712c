#include "SvcVideoQualityManager.h"

#include "UserSession.h"
#include "video/SvcVideoFrameEvent.h"
#include "video/SvcVideoFrameEventConfirmationCommand.h"

#include <algorithm>

using namespace std::chrono_literals;
using client_server_protocol::SvcVideoFrameEvent;
using client_server_protocol::SvcVideoFrameEventConfirmationCommand;

namespace {

constexpr qsizetype MaxPendingFrames = 40;
constexpr auto ConfirmationTimeout = 10s;
constexpr double CongestionThreshold = 0.08;
constexpr auto MinDecreaseInterval = 2500ms;
constexpr auto MinIncreaseInterval = 20s;

} // namespace

SvcVideoQualityManager::SvcVideoQualityManager(Clock clock)
    : m_clock(clock),
      m_lastDecreaseAt(clock()),
      m_lastIncreaseAt(m_lastDecreaseAt),
      m_lastCongestionAt(m_lastDecreaseAt) {}

std::chrono::milliseconds SvcVideoQualityManager::steadyClock() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(
        std::chrono::steady_clock::now().time_since_epoch());
}

SvcVideoFrameEvent SvcVideoQualityManager::makeVideoFrameEvent(const UserSession* sender,
                                                               const SvcVideoFrame& frame) {
    forgetWhatIsOver();
    SvcVideoStreamData* stream = getOrCreateVideoStreamData(sender->userSessionId());
    if (m_pendingFrames.size() >= MaxPendingFrames) {
        decreaseQuality();
        return SvcVideoFrameEvent();
    }
    if (frame.layers().size() < stream->recommendedLayersCount())
        stream->setRecommendedLayersCount(int(frame.layers().size()));

    const qint64 eventId = m_nextEventId++;
    m_pendingFrames.append({eventId, sender->userSessionId(), m_clock()});
    return SvcVideoFrameEvent(eventId, sender->userId(),
                              SvcVideoFrame(frame.sequenceNumber(), frame.isKeyFrame(),
                                            frame.layers().first(std::min<qsizetype>(
                                                frame.layers().size(), stream->recommendedLayersCount())),
                                            frame.originalSize()));
}

void SvcVideoQualityManager::onVideoFrameConfirmation(
    const SvcVideoFrameEventConfirmationCommand& confirmation) {
    forgetWhatIsOver();
    const auto pending = std::find_if(m_pendingFrames.cbegin(), m_pendingFrames.cend(),
                                      [&confirmation](const PendingFrame& frame) {
                                          return frame.eventId == confirmation.svcVideoFrameEventId();
                                      });
    if (pending == m_pendingFrames.cend())
        return;
    const PendingFrame frame = m_pendingFrames.takeAt(pending - m_pendingFrames.cbegin());

    SvcVideoStreamData* stream = findVideoStreamData(frame.senderUserSessionId);
    if (!stream)
        return;
    stream->updateStatistics(frame.sentAt, confirmation.clientUtcTimestampInMillis());
    const bool isCongested = std::any_of(m_streams.cbegin(), m_streams.cend(), [](const auto& stream) {
        return stream.frameIntervalDiffEMA() > CongestionThreshold;
    });
    if (isCongested)
        decreaseQuality();
    else
        increaseQuality();
}

// Frames that got lost must not count as unconfirmed for ever, and who stopped sending takes no part.
void SvcVideoQualityManager::forgetWhatIsOver() {
    const std::chrono::milliseconds now = m_clock();
    m_pendingFrames.removeIf(
        [now](const PendingFrame& frame) { return now - frame.sentAt > ConfirmationTimeout; });
    m_streams.removeIf([now](const SvcVideoStreamData& stream) { return !stream.isValid(now); });
}

SvcVideoStreamData* SvcVideoQualityManager::findVideoStreamData(const QByteArray& senderUserSessionId) {
    const auto stream = std::find_if(m_streams.begin(), m_streams.end(), [&](const auto& stream) {
        return stream.senderUserSessionId() == senderUserSessionId;
    });
    return stream == m_streams.end() ? nullptr : &*stream;
}

SvcVideoStreamData*
SvcVideoQualityManager::getOrCreateVideoStreamData(const QByteArray& senderUserSessionId) {
    SvcVideoStreamData* stream = findVideoStreamData(senderUserSessionId);
    if (!stream)
        return &m_streams.emplace_back(senderUserSessionId, m_clock());
    stream->touch(m_clock());
    return stream;
}

// One layer of one stream at a time, of the best one first.
void SvcVideoQualityManager::decreaseQuality() {
    const std::chrono::milliseconds now = m_clock();
    m_lastCongestionAt = now;
    if (now - m_lastDecreaseAt < MinDecreaseInterval)
        return;
    const auto best =
        std::max_element(m_streams.begin(), m_streams.end(), [](const auto& left, const auto& right) {
            return left.recommendedLayersCount() < right.recommendedLayersCount();
        });
    if (best == m_streams.end() || best->recommendedLayersCount() == 1)
        return;
    best->setRecommendedLayersCount(best->recommendedLayersCount() - 1);
    m_lastDecreaseAt = now;
}

void SvcVideoQualityManager::increaseQuality() {
    const std::chrono::milliseconds now = m_clock();
    if (now - std::max(m_lastCongestionAt, m_lastIncreaseAt) < MinIncreaseInterval)
        return;
    const auto worst =
        std::min_element(m_streams.begin(), m_streams.end(), [](const auto& left, const auto& right) {
            return left.recommendedLayersCount() < right.recommendedLayersCount();
        });
    if (worst == m_streams.end() || worst->recommendedLayersCount() == SvcVideoStreamData::MaxLayersCount)
        return;
    worst->setRecommendedLayersCount(worst->recommendedLayersCount() + 1);
    m_lastIncreaseAt = now;
}
