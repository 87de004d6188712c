#include "DirectoryLoginQueue.h"

#include "HalcorServer.h"

namespace network_message_processor_impl {

namespace {

constexpr qsizetype MaxUnderWay = 100;
// All clients of a large organisation may come back at once.
constexpr qsizetype MaxWaiting = 10'000;
constexpr qsizetype MaxWaitingTextSize = 2048;

} // namespace

DirectoryLoginQueue::DirectoryLoginQueue(HalcorServer* server) : QObject(server) {}

void DirectoryLoginQueue::start(LoginViaDirectoryServerRoutine* routine) {
    const bool mustWait = m_underWay.size() == MaxUnderWay;
    if (mustWait && (m_waiting.size() == MaxWaiting || routine->textSize() > MaxWaitingTextSize))
        return routine->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
    connect(routine, &QObject::destroyed, this, &DirectoryLoginQueue::onDestroyed);
    if (mustWait) {
        m_waiting.append(routine);
        return;
    }
    m_underWay.insert(routine);
    routine->start();
}

void DirectoryLoginQueue::onDestroyed(QObject* routine) {
    if (!m_underWay.remove(routine)) {
        m_waiting.removeOne(routine);
        return;
    }
    if (m_waiting.isEmpty())
        return;
    LoginViaDirectoryServerRoutine* next = m_waiting.takeFirst();
    m_underWay.insert(next);
    next->start();
}

} // namespace network_message_processor_impl
