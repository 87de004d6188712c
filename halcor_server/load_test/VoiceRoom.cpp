#include "VoiceRoom.h"

#include "LoadRoom.h"
#include "handshake_login_logout/LoginResponse.h"
#include "user_intercom/SetUserIntercomSummaryRequest.h"
#include "voip/TransmitOpusFrameCommand.h"

#include <sys/socket.h>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr int FrameSize = 80;
// What fits into the listeners' receive buffers.
constexpr int MaxUnderWayCount = 64;
constexpr int SilenceMillis = 1000;

} // namespace

VoiceRoom::VoiceRoom(const HostPort& server, int memberCount) {
    const LoadRoom room(server, u"voice"_s, memberCount);
    for (const QString& userName : room.userNames) {
        ProtocolClient& client = *m_clients.emplace_back(std::make_unique<ProtocolClient>(server));
        const QByteArray userSessionId = client.logIn(userName).userSessionId();
        client.ask<SetUserIntercomSummaryResponse>(
            SetUserIntercomSummaryRequest(Request::nextRequestId(), {room.roomId}, {room.roomId}, {}, {}));
        m_voices.push_back(std::make_unique<VoiceClient>(server, userSessionId, &client));
        m_voices.back()->takeMessages();
    }
}

qint64 VoiceRoom::talk(int frameCount) {
    const qint64 listenerCount = qint64(m_voices.size()) - 1;
    const TransmitOpusFrameCommand frame(-1, HalcorAudioFrame(QByteArray(FrameSize, 'v'), 1, 1));
    int sentCount = 0;
    qint64 heardCount = 0;
    QDeadlineTimer silence(SilenceMillis);
    while (heardCount < frameCount * listenerCount && !silence.hasExpired()) {
        for (; sentCount < frameCount && sentCount - heardCount / listenerCount < MaxUnderWayCount;
             ++sentCount)
            m_voices[sentCount % m_voices.size()]->send(frame);
        if (const qint64 count = readVoices(); count > 0) {
            heardCount += count;
            silence.setRemainingTime(SilenceMillis);
        }
    }
    return frameCount * listenerCount - heardCount;
}

// Only counts: opening each frame would cost more than the server spends on it.
qint64 VoiceRoom::readVoices() {
    mmsghdr headers[MaxUnderWayCount] = {};
    qint64 count = 0;
    for (const auto& voice : m_voices)
        count += std::max(
            ::recvmmsg(voice->socketDescriptor(), headers, MaxUnderWayCount, MSG_DONTWAIT, nullptr), 0);
    return count;
}
