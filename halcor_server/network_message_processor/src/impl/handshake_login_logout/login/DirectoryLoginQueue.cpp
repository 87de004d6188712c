#include "DirectoryLoginQueue.h"

#include "HalcorServer.h"

namespace network_message_processor_impl {

namespace {

constexpr qsizetype MaxUnderWay = 100;
constexpr qsizetype MaxWaiting = 1000;

} // namespace

DirectoryLoginQueue::DirectoryLoginQueue(HalcorServer* server) : QObject(server) {}

void DirectoryLoginQueue::start(LoginViaDirectoryServerRoutine* routine) {
    if (m_waiting.size() == MaxWaiting)
        return routine->refuse(LoginResponseStatus::DirectoryServerUnavailableError);
    connect(routine, &QObject::destroyed, this, &DirectoryLoginQueue::onDestroyed);
    if (m_underWay.size() == MaxUnderWay) {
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
