#pragma once

#include "SvcVideoStreamData.h"

#include <QList>

class SvcVideoFrame;
class UserSession;

namespace client_server_protocol {
class SvcVideoFrameEvent;
class SvcVideoFrameEventConfirmationCommand;
} // namespace client_server_protocol

// Decides how many layers of every sender's camera video one receiver gets. The receiver confirms each frame:
// quality falls when frames take longer and longer or are not confirmed at all, and rises again slowly.
class SvcVideoQualityManager {
public:
    using Clock = std::chrono::milliseconds (*)(); // since any fixed moment

    explicit SvcVideoQualityManager(Clock clock = &steadyClock);

    // Null when the receiver has to do without this frame.
    client_server_protocol::SvcVideoFrameEvent makeVideoFrameEvent(const UserSession* sender,
                                                                   const SvcVideoFrame& frame);
    void onVideoFrameConfirmation(
        const client_server_protocol::SvcVideoFrameEventConfirmationCommand& confirmation);

private:
    struct PendingFrame {
        qint64 eventId;
        QByteArray senderUserSessionId;
        std::chrono::milliseconds sentAt;
    };

    static std::chrono::milliseconds steadyClock();

    void forgetWhatIsOver();
    SvcVideoStreamData* findVideoStreamData(const QByteArray& senderUserSessionId);
    SvcVideoStreamData* getOrCreateVideoStreamData(const QByteArray& senderUserSessionId);
    void decreaseQuality();
    void increaseQuality();

    Clock m_clock;
    qint64 m_nextEventId = 1;
    QList<PendingFrame> m_pendingFrames; // in the order of sending
    QList<SvcVideoStreamData> m_streams;
    std::chrono::milliseconds m_lastDecreaseAt;
    std::chrono::milliseconds m_lastIncreaseAt;
    std::chrono::milliseconds m_lastCongestionAt;
};
