#include "AesCrypt.h"
#include "ArgList.h"
#include "UdpDatagramProcessorImpl.h"
#include "UdpRoute.h"
#include "UserIntercomSummary.h"
#include "core/NetworkMessage.h"

using client_server_protocol::NetworkMessage;
using udp_datagram_processor_impl::UdpDatagramProcessorImpl;
using udp_datagram_processor_impl::UdpRoute;

namespace {

const QByteArray userSessionId(32, 'i');
const QByteArray udpCryptKey(32, 'k');

UdpRoute someRoute() {
    UdpRoute route;
    route.peer.sin6_port = 1;
    return route;
}

QByteArray listOf(const QByteArray& first, const QByteArray& second) {
    ArgList args;
    args.appendByteArray(first);
    args.appendByteArray(second);
    return args.data();
}

// Two members of room 1 hear each other. There is no socket: what the relay sends is dropped at the last
// step.
std::unique_ptr<UdpDatagramProcessorImpl> createRelay() {
    auto relay = std::make_unique<UdpDatagramProcessorImpl>();
    UserToRoomRelationSet relations;
    for (const auto& [userId, id] : {std::pair(1, userSessionId), {2, QByteArray(32, 'j')}}) {
        relations.insert(UserToRoomRelation(userId, 1, UserToRoomRelationProperties()));
        relay->onUserSessionCreated(userId, id, NetworkMessage::userSessionIdHash(id));
        relay->onUserSessionUdpCryptKeyChanged(id, udpCryptKey);
        relay->onUserSessionUserIntercomSummaryChanged(id, UserIntercomSummary(userId, {1}, {1}, {}, {}));
        relay->onUserSessionIsVoiceEchoEnabledChanged(id, true);
        relay->onDatagram(listOf(NetworkMessage::userSessionIdHash(id), {}), someRoute());
    }
    relay->onUserToRoomRelationsChanged(relations);
    return relay;
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) {});
    return 0;
}

// The first byte chooses how far the rest gets: as a whole datagram, as the list that the session's key
// seals, or as the message in there.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, size_t size) {
    static std::unique_ptr<UdpDatagramProcessorImpl> relay;
    static AesCrypt aesCrypt;
    // A session is heard with no more frames at once.
    static int inputCount = 0;
    if (inputCount++ % 100 == 0)
        relay = createRelay();
    if (size == 0)
        return 0;
    QByteArray bytes(reinterpret_cast<const char*>(data) + 1, qsizetype(size) - 1);
    if (data[0] % 4 > 1)
        bytes = listOf(userSessionId, bytes);
    if (data[0] % 4 > 0)
        bytes =
            listOf(NetworkMessage::userSessionIdHash(userSessionId), aesCrypt.encrypt(bytes, udpCryptKey));
    relay->onDatagram(bytes, someRoute());
    return 0;
}
