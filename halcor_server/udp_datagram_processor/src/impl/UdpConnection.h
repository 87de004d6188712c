#pragma once

#include "RateLimit.h"
#include "UdpRoute.h"
#include "UserIntercomSummary.h"

#include <QMap>

namespace udp_datagram_processor_impl {

// What the relay knows of one user session.
class UdpConnection {
public:
    UdpConnection(qint64 userId, const QByteArray& userSessionId, const QByteArray& userSessionIdHash);

    qint64 userId() const { return m_userId; }
    const QByteArray& userSessionId() const { return m_userSessionId; }
    const QByteArray& userSessionIdHash() const { return m_userSessionIdHash; }
    // The id as the first element of every datagram to the session.
    const QByteArray& userSessionIdElement() const { return m_userSessionIdElement; }

    // Names the stream of this session's voice in the room; no other has the same.
    qint32 ssrcByRoomId(qint64 roomId);

    const UserIntercomSummary& userIntercomSummary() const { return m_userIntercomSummary; }
    void setUserIntercomSummary(const UserIntercomSummary& summary) { m_userIntercomSummary = summary; }
    bool isVoiceEchoEnabled() const { return m_isVoiceEchoEnabled; }
    void setVoiceEchoEnabled(bool isEnabled) { m_isVoiceEchoEnabled = isEnabled; }
    const QByteArray& udpCryptKey() const { return m_udpCryptKey; }
    void setUdpCryptKey(const QByteArray& key) { m_udpCryptKey = key; }
    // That of the last datagram which bore the session's hash.
    const UdpRoute& route() const { return m_route; }
    void setRoute(const UdpRoute& route) { m_route = route; }

    bool isReachable() const { return m_route.isReachable() && !m_udpCryptKey.isEmpty(); }
    // One thread relays for all: nobody's voice may take the time that the others' needs.
    bool mayTalk() const { return !m_voiceLimit.isReached(); }
    // For what the session's key has opened: otherwise strangers could silence it.
    void countVoiceFrame() { m_voiceLimit.take(); }
    // True once for every selection of receivers, whose numbers differ.
    bool join(quint64 selection) { return std::exchange(m_selection, selection) != selection; }

private:
    const qint64 m_userId;
    const QByteArray m_userSessionId;
    const QByteArray m_userSessionIdHash;
    const QByteArray m_userSessionIdElement;
    QMap<qint64, qint32> m_ssrcByRoomId;
    UserIntercomSummary m_userIntercomSummary;
    bool m_isVoiceEchoEnabled = false;
    QByteArray m_udpCryptKey;
    UdpRoute m_route;
    quint64 m_selection = 0;
    // Honest clients send 50 to 100 frames a second, and at once what the network has held back.
    RateLimit m_voiceLimit{100, std::chrono::milliseconds(4)};
};

} // namespace udp_datagram_processor_impl
