#pragma once

#include "WorkerThread.h"

class HostPort;
class UserIntercomSummary;
class UserToRoomRelationSet;

namespace udp_datagram_processor_impl {
class UdpDatagramProcessorImpl;
}

// Relays the voice of intercom calls: clients send it as encrypted datagrams to the server's port, and
// everybody who listens to the rooms it is meant for gets it under a key of his own.
//
// The relay has a thread for itself and asks nobody: what it knows it is told by these calls, which it
// handles in their order.
class UdpDatagramProcessor : public QObject {
public:
    explicit UdpDatagramProcessor(QObject* parent);

    // Returns when datagrams can come in; when they cannot, it gives false and ends the application with exit
    // code 1.
    bool restartUdpListener(const HostPort& hostPort);

    void onUserSessionCreated(qint64 userId, const QByteArray& userSessionId,
                              const QByteArray& userSessionIdHash);
    void onUserSessionIsAboutToBeDestroyed(const QByteArray& userSessionId);
    void onUserSessionUserIntercomSummaryChanged(const QByteArray& userSessionId,
                                                 const UserIntercomSummary& summary);
    void onUserSessionIsVoiceEchoEnabledChanged(const QByteArray& userSessionId, bool isVoiceEchoEnabled);
    void onUserSessionUdpCryptKeyChanged(const QByteArray& userSessionId, const QByteArray& udpCryptKey);
    // All memberships there are.
    void onUserToRoomRelationsChanged(const UserToRoomRelationSet& relations);

private:
    using Impl = udp_datagram_processor_impl::UdpDatagramProcessorImpl;

    template <class... Parameters, class... Arguments>
    void post(void (Impl::*operation)(Parameters...), const Arguments&... arguments);

    Impl* const m_impl;
    const WorkerThread m_thread;
};
