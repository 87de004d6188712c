/*
 * Spreads client objects in turn over a fixed set of threads with event loops, and ends both
 * together.
 */
#include "ClientThreads.h"

#include "EpollEventDispatcher.h"

namespace {

constexpr int ThreadCount = 4;

} // namespace

ClientThreads::ClientThreads() {
    for (int i = 0; i < ThreadCount; ++i) {
        QThread* const thread = m_threads.emplace_back(std::make_unique<QThread>()).get();
        // Qt accepts a dispatcher of one's own only before the thread starts.
        thread->setEventDispatcher(new EpollEventDispatcher);
        thread->start();
    }
}

ClientThreads::~ClientThreads() {
    for (const auto& thread : m_threads) {
        thread->quit();
        thread->wait();
    }
}

void ClientThreads::take(QObject* client) {
    QThread* const thread = m_threads.at(m_clientCount++ % m_threads.size()).get();
    client->moveToThread(thread);
    QObject::connect(thread, &QThread::finished, client, &QObject::deleteLater);
}

void ClientThreads::start(const std::function<void(QObject* client)>& function) {
    auto* client = new QObject;
    take(client);
    // Since the object has moved already, the call is queued to its new thread instead of running
    // here.
    QMetaObject::invokeMethod(client, [function, client] { function(client); });
}
