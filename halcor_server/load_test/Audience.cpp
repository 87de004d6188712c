/*
 * Logs the members of one room in, spreads them over the client threads and makes the caller wait
 * until the expected events have reached them. A round begins with expect, which must come before
 * anything is sent; the members then report from their threads to onDelivery, and the last report
 * releases the semaphore. Only one round can run at a time.
 */
#include "Audience.h"

#include "LoadRoom.h"
#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"

using namespace Qt::StringLiterals;

Audience::Audience(const HostPort& server, const QString& userNamePrefix, int memberCount) {
    const LoadRoom room(server, userNamePrefix, memberCount);
    for (const QString& userName : room.userNames) {
        ProtocolClient client(server);
        client.logIn(userName);
        auto* member = new RoomMember(client.takeConnection(), room.roomId,
                                      [this](EventType type) { onDelivery(type); });
        m_threads.take(member);
        m_members.push_back(member);
    }
}

void Audience::talk(int speakerCount, int messageCount, int underWayCount) {
    m_speakerCount = speakerCount;
    m_unsaidCount = speakerCount * messageCount;
    expect(EventType::TextMessageCreatedEvent, speakerCount * messageCount);
    for (int i = 0; i < speakerCount * underWayCount; ++i)
        sayNext();
    m_allDelivered.acquire();
}

void Audience::showPresence(const PresenceStatus& status) {
    expect(EventType::PresenceStatusChangedEvent, 1);
    RoomMember* member = m_members.front();
    QMetaObject::invokeMethod(member, [=] { member->showPresence(status); });
    m_allDelivered.acquire();
}

void Audience::sayNext() {
    // Numbers count down, so 2 speakers with 3 messages each take turns as 1, 0, 1, 0, 1, 0. Calls
    // beyond that go below zero and say nothing.
    const int number = --m_unsaidCount;
    if (number < 0)
        return;
    RoomMember* speaker = m_members.at(number % m_speakerCount);
    QMetaObject::invokeMethod(speaker, &RoomMember::say);
}

void Audience::expect(EventType type, qint64 count) {
    m_expectedType = type;
    m_missingCount = count * qint64(m_members.size());
}

void Audience::onDelivery(EventType type) {
    if (type != m_expectedType)
        return;
    // The atomic decrement gives each report its own number, so exactly one sees 0. With 3 members
    // and 2 messages, 6 are missing at first, and the report that leaves 3 starts the next
    // message.
    const qint64 missingCount = --m_missingCount;
    if (missingCount == 0)
        m_allDelivered.release();
    else if (missingCount % qint64(m_members.size()) == 0)
        sayNext();
}
