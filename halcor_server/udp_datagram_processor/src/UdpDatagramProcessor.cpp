/*
 * Passes calls on to an Impl object that works in a thread of its own. Restarting the listener
 * waits for the result; the other calls are posted and return without one. Calls posted from one
 * thread run in the order they were made, so a session's creation is handled before its later
 * changes.
 */
#include "UdpDatagramProcessor.h"

#include "HostPort.h"
#include "UdpDatagramProcessorImpl.h"
#include "UserIntercomSummary.h"
#include "UserToRoomRelationSet.h"

using namespace Qt::StringLiterals;

// The thread receives m_impl, so m_impl has to be declared before m_thread in the class.
UdpDatagramProcessor::UdpDatagramProcessor(QObject* parent)
    : QObject(parent),
      m_impl(new Impl),
      m_thread(u"udp_datagram_processor_impl::UdpDatagramProcessorThread"_s, m_impl) {}

// Waiting costs the main thread one turn of the relay, and tells whoever comes next that the port is open.
bool UdpDatagramProcessor::restartUdpListener(const HostPort& hostPort) {
    // Stays false if the call cannot be delivered. Calling this from the relay's own thread would
    // deadlock.
    bool isBound = false;
    QMetaObject::invokeMethod(
        m_impl, [&] { return m_impl->restartUdpListener(hostPort); }, Qt::BlockingQueuedConnection, &isBound);
    return isBound;
}

void UdpDatagramProcessor::onUserSessionCreated(qint64 userId, const QByteArray& userSessionId,
                                                const QByteArray& userSessionIdHash) {
    post(&Impl::onUserSessionCreated, userId, userSessionId, userSessionIdHash);
}

void UdpDatagramProcessor::onUserSessionIsAboutToBeDestroyed(const QByteArray& userSessionId) {
    post(&Impl::onUserSessionIsAboutToBeDestroyed, userSessionId);
}

void UdpDatagramProcessor::onUserSessionUserIntercomSummaryChanged(const QByteArray& userSessionId,
                                                                   const UserIntercomSummary& summary) {
    post(&Impl::onUserSessionUserIntercomSummaryChanged, userSessionId, summary);
}

void UdpDatagramProcessor::onUserSessionIsVoiceEchoEnabledChanged(const QByteArray& userSessionId,
                                                                  bool isVoiceEchoEnabled) {
    post(&Impl::onUserSessionIsVoiceEchoEnabledChanged, userSessionId, isVoiceEchoEnabled);
}

void UdpDatagramProcessor::onUserSessionUdpCryptKeyChanged(const QByteArray& userSessionId,
                                                           const QByteArray& udpCryptKey) {
    post(&Impl::onUserSessionUdpCryptKeyChanged, userSessionId, udpCryptKey);
}

void UdpDatagramProcessor::onUserToRoomRelationsChanged(const UserToRoomRelationSet& relations) {
    post(&Impl::onUserToRoomRelationsChanged, relations);
}

// Two separate packs, because an operation may take const QByteArray& where the argument is
// deduced as QByteArray.
template <class... Parameters, class... Arguments>
void UdpDatagramProcessor::post(void (Impl::*operation)(Parameters...), const Arguments&... arguments) {
    // Arguments are copied, as the caller's references may be gone when the call runs. Capturing
    // impl keeps the lambda independent of this object.
    QMetaObject::invokeMethod(m_impl, [=, impl = m_impl] { (impl->*operation)(arguments...); });
}
