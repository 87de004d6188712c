#pragma once

#include <QByteArray>

#include <chrono>

// How well the camera video of one sender reaches one receiver.
class SvcVideoStreamData {
public:
    static constexpr int MaxLayersCount = 3;

    SvcVideoStreamData(const QByteArray& senderUserSessionId, std::chrono::milliseconds now)
        : m_senderUserSessionId(senderUserSessionId), m_lastFrameAt(now) {}

    const QByteArray& senderUserSessionId() const { return m_senderUserSessionId; }

    void touch(std::chrono::milliseconds now) { m_lastFrameAt = now; }
    bool isValid(std::chrono::milliseconds now) const;

    int recommendedLayersCount() const { return m_recommendedLayersCount; }
    void setRecommendedLayersCount(int count);

    // The relative amount by which frames arrive further apart than they were sent; recent frames count most.
    double frameIntervalDiffEMA() const { return m_frameIntervalDiffEMA; }
    // The clocks of server and client need not agree: only differences of each count.
    void updateStatistics(std::chrono::milliseconds sentAt, qint64 confirmedUtcMillis);

private:
    struct FrameTimes {
        std::chrono::milliseconds sentAt;
        qint64 confirmedUtcMillis;
    };

    QByteArray m_senderUserSessionId;
    std::chrono::milliseconds m_lastFrameAt;
    int m_recommendedLayersCount = MaxLayersCount;
    double m_frameIntervalDiffEMA = 0;
    int m_confirmedFramesCount = 0; // up to the size of the first window
    FrameTimes m_firstFrame = {};
    FrameTimes m_lastFrame = {};
};
