#include "Audience.h"

#include "LoadRoom.h"
#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"

using namespace Qt::StringLiterals;

namespace {

constexpr int ThreadCount = 4;

} // namespace

Audience::Audience(const HostPort& server, const QString& administratorName, const QString& password,
                   int memberCount) {
    const LoadRoom room(server, administratorName, password, u"member"_s, memberCount);
    for (int i = 0; i < ThreadCount; ++i)
        m_threads.emplace_back(std::make_unique<QThread>())->start();
    for (const QString& userName : room.userNames) {
        ProtocolClient client(server);
        client.logIn(userName, password);
        auto* member = new RoomMember(client.takeConnection(), room.roomId, [this] { onDelivery(); });
        QThread* thread = m_threads.at(m_members.size() % ThreadCount).get();
        member->moveToThread(thread);
        QObject::connect(thread, &QThread::finished, member, &QObject::deleteLater);
        m_members.push_back(member);
    }
}

Audience::~Audience() {
    for (const auto& thread : m_threads) {
        thread->quit();
        thread->wait();
    }
}

void Audience::talk(int speakerCount, int messageCount, int underWayCount) {
    m_missingCount = qint64(speakerCount) * messageCount * qint64(m_members.size());
    for (int i = 0; i < speakerCount; ++i) {
        RoomMember* speaker = m_members.at(i);
        QMetaObject::invokeMethod(speaker, [=] { speaker->say(messageCount, underWayCount); });
    }
    m_allDelivered.acquire();
}

void Audience::onDelivery() {
    if (--m_missingCount == 0)
        m_allDelivered.release();
}
