#include "DirectoryLoginQueue.h"

#include "HalcorServer.h"

#include <QHostAddress>
#include <QtEndian>

namespace network_message_processor_impl {

namespace {

constexpr qsizetype MaxUnderWay = 100;
// All clients of a large organisation may come back at once.
constexpr int MaxWaiting = 10'000;
constexpr qsizetype MaxWaitingTextSize = 2048;

// Whoever has one address of IPv6 has the other 2^64 of its network, too.
quint64 networkOf(const QHostAddress& address) {
    bool isIpV4 = false;
    const quint32 ipV4Address = address.toIPv4Address(&isIpV4);
    return isIpV4 ? ipV4Address : qFromBigEndian<quint64>(address.toIPv6Address().c);
}

} // namespace

DirectoryLoginQueue::DirectoryLoginQueue(HalcorServer* server) : QObject(server) {}

void DirectoryLoginQueue::start(LoginViaDirectoryServerRoutine* routine, const QHostAddress& clientAddress) {
    const bool mustWait = m_underWay.size() == MaxUnderWay;
    if (mustWait && routine->textSize() > MaxWaitingTextSize)
        return routine->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
    const quint64 network = networkOf(clientAddress);
    connect(routine, &QObject::destroyed, this, [this, routine, network] { onDestroyed(routine, network); });
    if (!mustWait)
        return startNow(routine);
    m_waiting[network].append(routine);
    if (++m_waitingCount > MaxWaiting)
        refuseOne();
}

void DirectoryLoginQueue::startNow(LoginViaDirectoryServerRoutine* routine) {
    m_underWay.insert(routine);
    routine->start();
}

void DirectoryLoginQueue::startNext() {
    auto network = m_waiting.upperBound(m_lastNetwork);
    if (network == m_waiting.end())
        network = m_waiting.begin();
    if (network == m_waiting.end())
        return;
    m_lastNetwork = network.key();
    startNow(takeWaiting(network, 0));
}

// The last of those who take most of the room.
void DirectoryLoginQueue::refuseOne() {
    const auto network = std::ranges::max_element(m_waiting, {}, &Routines::size);
    takeWaiting(network, network->size() - 1)->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
}

void DirectoryLoginQueue::onDestroyed(LoginViaDirectoryServerRoutine* routine, quint64 network) {
    if (m_underWay.remove(routine))
        return startNext();
    const auto waiting = m_waiting.find(network);
    const qsizetype index = waiting == m_waiting.end() ? -1 : waiting->indexOf(routine);
    if (index >= 0)
        takeWaiting(waiting, index);
}

LoginViaDirectoryServerRoutine* DirectoryLoginQueue::takeWaiting(RoutinesByNetwork::iterator network,
                                                                 qsizetype index) {
    LoginViaDirectoryServerRoutine* routine = network->takeAt(index);
    --m_waitingCount;
    if (network->isEmpty())
        m_waiting.erase(network);
    return routine;
}

} // namespace network_message_processor_impl
