/*
 * Joins the parts of the relay: the socket hands in datagrams, the pool finds their sessions, the
 * dispatcher picks receivers, and the sender seals and sends. The public calls store state that
 * later datagrams read. Nothing here is locked, so these calls and the socket's events have to run
 * on one thread.
 */
#pragma once

#include "UdpConnectionPool.h"
#include "UdpDatagramDispatcher.h"
#include "UdpDatagramSender.h"

#include <QObject>

class HostPort;
class NetworkMessageStatistician;
class UserIntercomSummary;

namespace client_server_protocol {
class NetworkMessage;
class NetworkMessageType;
class TransmitAudioFrameCommand;
class TransmitOpusFrameCommand;
class UdpPingRequest;
} // namespace client_server_protocol

namespace udp_datagram_processor_impl {

struct UdpRoute;

// The relay itself, on its own thread.
class UdpDatagramProcessorImpl : public QObject {
public:
    UdpDatagramProcessorImpl();

    bool restartUdpListener(const HostPort& hostPort);

    void onUserSessionCreated(qint64 userId, const QByteArray& userSessionId,
                              const QByteArray& userSessionIdHash);
    void onUserSessionIsAboutToBeDestroyed(const QByteArray& userSessionId);
    void onUserSessionUserIntercomSummaryChanged(const QByteArray& userSessionId,
                                                 const UserIntercomSummary& summary);
    void onUserSessionIsVoiceEchoEnabledChanged(const QByteArray& userSessionId, bool isVoiceEchoEnabled);
    void onUserSessionUdpCryptKeyChanged(const QByteArray& userSessionId, const QByteArray& udpCryptKey);
    void onUserToRoomRelationsChanged(const UserToRoomRelationSet& relations);

    // Leaves its replies in m_sender: onReadyRead() flushes them after its turn, and any other
    // caller has to see to that itself.
    void onDatagram(const QByteArray& datagram, const UdpRoute& route);

private:
    void onReadyRead();
    QByteArray openSealed(const QByteArray& sealed, const UdpConnection* sender);
    void onMessage(const QByteArray& message, UdpConnection* sender);
    // False only when the message could not be built.
    bool tryHandle(client_server_protocol::NetworkMessageType type, const QByteArray& message,
                   UdpConnection* sender);
    template <class Message>
    bool tryHandleAs(const QByteArray& message, UdpConnection* sender);

    void handle(const client_server_protocol::UdpPingRequest& request, UdpConnection* sender);
    void handle(const client_server_protocol::TransmitAudioFrameCommand& command, UdpConnection* sender);
    void handle(const client_server_protocol::TransmitOpusFrameCommand& command, UdpConnection* sender);
    void sendNetworkMessage(const client_server_protocol::NetworkMessage& message,
                            const QList<UdpConnection*>& receivers);

    // Stands before m_dispatcher, which keeps a pointer to it.
    UdpConnectionPool m_pool;
    UdpDatagramDispatcher m_dispatcher;
    // A child of this object. It has to stand before m_sender, whose constructor takes the
    // pointer.
    UdpSocket* const m_socket;
    UdpDatagramSender m_sender;
    AesCrypt m_aesCrypt;
    NetworkMessageStatistician* const m_statistician;
};

} // namespace udp_datagram_processor_impl
