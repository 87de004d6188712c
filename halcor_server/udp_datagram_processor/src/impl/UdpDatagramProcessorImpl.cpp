/*
 * Takes each datagram from the socket to its receivers: the hash in front names the session, the
 * session's key opens the rest, and the type inside leads to a ping reply or to the relay of a
 * voice frame. The dispatcher picks the receivers, and what goes out to them gathers in the sender
 * until the turn ends. The calls about sessions and rooms change what later datagrams meet, so a
 * session has to be created and given its key before its voice can pass.
 */
#include "UdpDatagramProcessorImpl.h"

#include "ByteArrayReader.h"
#include "HostPort.h"
#include "ListenAddress.h"
#include "NetworkMessageStatistician.h"
#include "UdpConnection.h"
#include "UdpSocket.h"
#include "diagnostics/ping/UdpPingRequest.h"
#include "voip/AudioFrameEvent.h"
#include "voip/OpusFrameEvent.h"
#include "voip/TransmitAudioFrameCommand.h"
#include "voip/TransmitOpusFrameCommand.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace udp_datagram_processor_impl {

namespace {

// Qt calls again for the rest: a flood must not keep out what the server tells the relay.
constexpr int MaxDatagramsPerTurn = 256;

// In a frame's command: all rooms to which the sender streams.
constexpr qint64 AllRooms = -1;

// Looks at the type alone, so that tryHandle() can choose before anything is built. The mark for
// compressed arguments stands in front of the real type, which is then the second 16-bit number.
NetworkMessageType typeOf(const QByteArray& message) {
    ByteArrayReader reader(&message);
    quint16 type = NetworkMessageType::Unknown;
    if (reader.readUInt16(&type) && type == NetworkMessageType::NetworkMessageWithCompressedArgsDataMark)
        reader.readUInt16(&type);
    return NetworkMessageType::fromInt(type);
}

} // namespace

UdpDatagramProcessorImpl::UdpDatagramProcessorImpl()
    : m_dispatcher(&m_pool),
      m_socket(new UdpSocket(this)),
      m_sender(m_socket),
      m_statistician(new NetworkMessageStatistician(u"[UDP] NetworkMessageStatistician"_s, this)) {
    connect(m_socket, &UdpSocket::readyRead, this, &UdpDatagramProcessorImpl::onReadyRead);
}

bool UdpDatagramProcessorImpl::restartUdpListener(const HostPort& hostPort) {
    // The socket closes its former descriptor before it binds anew, so after a failure the relay
    // listens nowhere, even if it did before.
    if (m_socket->bind(ListenAddress::fromHost(hostPort.host()), hostPort.port())) {
        qDebug().noquote() << "Successfully bound to" << hostPort.toHostPortString() + '.'_L1
                           << "Waiting for incoming datagrams.";
        return true;
    }
    qCritical() << "Failed to bind UDP socket to:" << hostPort.toHostPortString();
    // Runs in the application's thread, by way of its event loop when the relay has another one.
    QMetaObject::invokeMethod(qApp, [] { QCoreApplication::exit(1); });
    return false;
}

void UdpDatagramProcessorImpl::onUserSessionCreated(qint64 userId, const QByteArray& userSessionId,
                                                    const QByteArray& userSessionIdHash) {
    m_pool.createUdpConnection(userId, userSessionId, userSessionIdHash);
}

void UdpDatagramProcessorImpl::onUserSessionIsAboutToBeDestroyed(const QByteArray& userSessionId) {
    m_pool.deleteUdpConnectionByUserSessionId(userSessionId);
}

void UdpDatagramProcessorImpl::onUserSessionUserIntercomSummaryChanged(const QByteArray& userSessionId,
                                                                       const UserIntercomSummary& summary) {
    // A change for a session that the pool does not know is passed over, here and in the next two
    // calls.
    if (UdpConnection* connection = m_pool.findUdpConnectionByUserSessionId(userSessionId))
        connection->setUserIntercomSummary(summary);
}

void UdpDatagramProcessorImpl::onUserSessionIsVoiceEchoEnabledChanged(const QByteArray& userSessionId,
                                                                      bool isVoiceEchoEnabled) {
    if (UdpConnection* connection = m_pool.findUdpConnectionByUserSessionId(userSessionId))
        connection->setVoiceEchoEnabled(isVoiceEchoEnabled);
}

void UdpDatagramProcessorImpl::onUserSessionUdpCryptKeyChanged(const QByteArray& userSessionId,
                                                               const QByteArray& udpCryptKey) {
    if (UdpConnection* connection = m_pool.findUdpConnectionByUserSessionId(userSessionId))
        connection->setUdpCryptKey(udpCryptKey);
}

void UdpDatagramProcessorImpl::onUserToRoomRelationsChanged(const UserToRoomRelationSet& relations) {
    m_dispatcher.setUserToRoomRelations(relations);
}

void UdpDatagramProcessorImpl::onReadyRead() {
    QByteArray datagram;
    UdpRoute route;
    for (int i = 0; i < MaxDatagramsPerTurn && m_socket->receive(&datagram, &route); ++i)
        onDatagram(datagram, route);
    // The replies of the whole turn leave together. Without this the last of them would lie in the
    // sender until a later turn.
    m_sender.flush();
}

// Nobody is told why a datagram is dropped.
void UdpDatagramProcessorImpl::onDatagram(const QByteArray& datagram, const UdpRoute& route) {
    ArgList args;
    QByteArray userSessionIdHash;
    if (!ArgList::fromByteArray(datagram, &args) || !args.getByteArray(0, &userSessionIdHash))
        return;
    UdpConnection* sender = m_pool.findUdpConnectionByUserSessionIdHash(userSessionIdHash);
    if (!sender) {
        qWarning("UdpConnection not found by userSessionIdHash");
        return;
    }
    sender->setRoute(route);

    QByteArray sealed;
    // The limit is asked before the decryption, so a session that has reached it costs none. Its
    // pings are dropped then too, since nobody knows yet what is inside.
    if (!sender->mayTalk() || !args.getByteArray(1, &sealed))
        return;
    const QByteArray message = openSealed(sealed, sender);
    if (!message.isEmpty())
        onMessage(message, sender);
}

// Empty unless the session's id is in there: nothing else tells a wrong key from the right one.
QByteArray UdpDatagramProcessorImpl::openSealed(const QByteArray& sealed, const UdpConnection* sender) {
    // The plain text is a list again: the session's id, then the message.
    ArgList args;
    QByteArray userSessionId;
    QByteArray message;
    if (!ArgList::fromByteArray(m_aesCrypt.decrypt(sealed, sender->udpCryptKey()), &args) ||
        !args.getByteArray(0, &userSessionId) || userSessionId != sender->userSessionId())
        return QByteArray();
    args.getByteArray(1, &message);
    return message;
}

void UdpDatagramProcessorImpl::onMessage(const QByteArray& message, UdpConnection* sender) {
    const NetworkMessageType type = typeOf(message);
    m_statistician->onProcessingStarted();
    // A type that is passed over counts as finished too. Only a message that cannot be built
    // leaves a start without an end.
    if (tryHandle(type, message, sender))
        m_statistician->onProcessingFinished(type);
}

// No other message is even built: that could take seconds, in which nobody would hear anything.
bool UdpDatagramProcessorImpl::tryHandle(NetworkMessageType type, const QByteArray& message,
                                         UdpConnection* sender) {
    switch (type.value()) {
    case NetworkMessageType::UdpPingRequest:
        return tryHandleAs<UdpPingRequest>(message, sender);
    case NetworkMessageType::TransmitAudioFrameCommand:
        // Counted before the frame is built, so one that cannot be read, or that nobody hears,
        // uses up the limit as well. A ping does not.
        sender->countVoiceFrame();
        return tryHandleAs<TransmitAudioFrameCommand>(message, sender);
    case NetworkMessageType::TransmitOpusFrameCommand:
        sender->countVoiceFrame();
        return tryHandleAs<TransmitOpusFrameCommand>(message, sender);
    default:
        return true;
    }
}

// Message has to be the class that belongs to the type read from these same bytes, because the
// cast checks nothing. The object is gone after handle(), so no handler may keep a reference to
// it.
template <class Message>
bool UdpDatagramProcessorImpl::tryHandleAs(const QByteArray& message, UdpConnection* sender) {
    const std::unique_ptr<NetworkMessage> created(
        NetworkMessage::createFromByteArray(message, MessageLimits::MaxSizeWithoutSession));
    if (created)
        handle(static_cast<const Message&>(*created), sender);
    return created != nullptr;
}

void UdpDatagramProcessorImpl::handle(const UdpPingRequest& request, UdpConnection* sender) {
    // The receiver needs no isReachable() here: the request has just brought the route, and the
    // session's key has opened it.
    sendNetworkMessage(UdpPingResponse(request.requestId()), {sender});
}

void UdpDatagramProcessorImpl::handle(const TransmitAudioFrameCommand& command, UdpConnection* sender) {
    // This command names no room, so the sender's summary gives them. Whoever listens to several
    // of them still gets the frame once, under the one stream number kept for AllRooms.
    const auto receivers =
        m_dispatcher.audioReceivers(sender, sender->userIntercomSummary().roomIdsToStreamAudioTo());
    if (!receivers.isEmpty())
        sendNetworkMessage(
            AudioFrameEvent(sender->userId(), sender->ssrcByRoomId(AllRooms), command.audioFrame()),
            receivers);
}

void UdpDatagramProcessorImpl::handle(const TransmitOpusFrameCommand& command, UdpConnection* sender) {
    const qint64 roomId = command.roomId();
    // A single room has to be one of the sender's own. AllRooms is no real room and would find no
    // members, so it goes round this question and takes the rooms from the summary below.
    if (roomId != AllRooms && !m_dispatcher.isMember(sender->userId(), roomId))
        return;
    const auto receivers = m_dispatcher.audioReceivers(
        sender, roomId == AllRooms ? sender->userIntercomSummary().roomIdsToStreamAudioTo()
                                   : FlatSet<qint64>({roomId}));
    if (!receivers.isEmpty())
        sendNetworkMessage(
            OpusFrameEvent(sender->userId(), sender->ssrcByRoomId(roomId), command.audioFrame()), receivers);
}

void UdpDatagramProcessorImpl::sendNetworkMessage(const NetworkMessage& message,
                                                  const QList<UdpConnection*>& receivers) {
    ArgList args;
    // The message is turned into bytes once for all receivers. Only the id in front and the
    // encryption differ, and the sender adds those for each.
    args.appendByteArray(message.toByteArray(false));
    for (const UdpConnection* receiver : receivers)
        m_sender.send(args.data(), receiver);
}

} // namespace udp_datagram_processor_impl
