/*
 * Lets at most 100 directory log-ins run at once and makes the rest wait, sorted by network. A
 * routine gives up its place only by being destroyed, which also starts the next one waiting.
 */
#include "DirectoryLoginQueue.h"

namespace network_message_processor_impl {

namespace {

constexpr qsizetype MaxUnderWay = 100;
// All clients of a large organisation may come back at once.
constexpr qsizetype MaxWaiting = 10'000;
// Applies only to routines that have to wait, as their texts would stay in memory meanwhile.
constexpr qsizetype MaxWaitingTextSize = 2048;

} // namespace

void DirectoryLoginQueue::start(LoginViaDirectoryServerRoutine* routine, const QHostAddress& clientAddress) {
    const bool mustWait = m_underWay.size() == MaxUnderWay;
    if (mustWait && routine->textSize() > MaxWaitingTextSize)
        return routine->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
    const NetworkId network = networkIdOf(clientAddress);
    // QObject emits destroyed() from its destructor, so onDestroyed() may use the pointer only as
    // a key. The network is captured now because the routine can no longer be asked for it then.
    connect(routine, &QObject::destroyed, this, [this, routine, network] { onDestroyed(routine, network); });
    if (!mustWait)
        return startNow(routine);
    m_waiting.append(network, routine);
    // The newcomer is already in the list, so it can be the one refused. The 10,001st entry brings
    // the list back to 10,000.
    if (m_waiting.size() > MaxWaiting)
        m_waiting.takeFromLargest()->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
}

void DirectoryLoginQueue::startNow(LoginViaDirectoryServerRoutine* routine) {
    m_underWay.insert(routine);
    routine->start();
}

void DirectoryLoginQueue::onDestroyed(LoginViaDirectoryServerRoutine* routine, NetworkId network) {
    if (!m_underWay.remove(routine))
        m_waiting.remove(network, routine);
    else if (!m_waiting.isEmpty())
        startNow(m_waiting.takeNext());
}

} // namespace network_message_processor_impl
