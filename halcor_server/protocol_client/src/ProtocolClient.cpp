/*
 * Lets tests and measurements talk to a server with plain blocking calls. Frames that arrive are
 * parsed and appended to m_messages, and waitFor searches that list, letting the connection
 * receive more whenever it reaches the end. A request is sent by waitForResponse, which looks for
 * the response with the same request id. Messages stay in the list until takeMessages removes
 * them, so the order of arrival is kept. Trouble that a caller cannot handle, such as a silent
 * server, ends the process through qFatal.
 */
#include "ProtocolClient.h"

#include "Patience.h"
#include "TextMessageProperties.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/HandshakeResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "room/CreatePublicRoomRequest.h"
#include "room/CreatePublicRoomResponse.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "user/create/CreateUserRequest.h"
#include "user/create/CreateUserResponse.h"
#include "user_to_room_relation/AddUserToPublicRoomRequest.h"

using namespace client_server_protocol;

namespace {

constexpr int ProtocolVersion = 21;

} // namespace

ProtocolClient::ProtocolClient(const HostPort& server, bool readsCompressedMessages)
    : m_connection(new ProtocolConnection(server)) {
    // Must be in place before the handshake below, whose response arrives through this slot.
    // Frames that do not yield a message are dropped.
    QObject::connect(m_connection.get(), &ProtocolConnection::frameReceived, m_connection.get(),
                     [this](const QByteArray& data) {
                         if (const Message message(NetworkMessage::createFromByteArray(data)); message)
                             m_messages.append(message);
                     });
    FlatSet<qint16> supportedTypes;
    if (readsCompressedMessages)
        supportedTypes.insert(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark);
    ask<HandshakeResponse>(
        HandshakeRequest(Request::nextRequestId(), ProtocolVersion, server, supportedTypes));
    // Callers start with an empty list, without the handshake response.
    m_messages.clear();
}

// The slot from the constructor holds this, so it has to be cut off before the connection goes to
// an owner that may outlive the client. Afterwards m_connection is null and no method that uses it
// may be called.
std::unique_ptr<ProtocolConnection> ProtocolClient::takeConnection() {
    m_connection->disconnect();
    return std::move(m_connection);
}

// Returns the whole response, leaving it to the caller to judge whether the login worked.
LoginResponse ProtocolClient::logIn(const QString& userName, const QString& password) {
    return ask<LoginResponse>(LoginRequest(Request::nextRequestId(), userName, password,
                                           ClientType::LinuxDesktop, QString(), true));
}

qint64 ProtocolClient::createUser(const QString& userName, const QString& password) {
    return askSuccessfully<CreateUserResponse>(
               CreateUserRequest(Request::nextRequestId(), userName, password, UserProperties()))
        .createdUser()
        .userId();
}

qint64 ProtocolClient::createPublicRoom(const QString& roomName, const QList<qint64>& userIds) {
    const qint64 roomId =
        askSuccessfully<CreatePublicRoomResponse>(CreatePublicRoomRequest(Request::nextRequestId(), roomName))
            .createdRoomId();
    for (const qint64 userId : userIds)
        askSuccessfully<AddUserToPublicRoomResponse>(
            AddUserToPublicRoomRequest(Request::nextRequestId(), userId, roomId));
    return roomId;
}

qint64 ProtocolClient::createTextMessage(qint64 roomId, const QString& text, qint64 parentTextMessageId) {
    return askSuccessfully<CreateTextMessageResponse>(
               CreateTextMessageRequest(Request::nextRequestId(), roomId, parentTextMessageId,
                                        TextMessageType::Regular, TextMarkupType::TextPlain, text,
                                        TextMessageProperties().toByteArray()))
        .createdTextMessageId();
}

// Searches from the oldest message held, so one that came earlier is found without waiting. It is
// not removed: a second call for the same type returns the same message until takeMessages has
// cleared it.
ProtocolClient::Message ProtocolClient::waitForMessage(NetworkMessageType type) {
    return m_messages.at(waitFor([type](const NetworkMessage& message) { return message.type() == type; },
                                 qPrintable(type.name())));
}

QList<ProtocolClient::Message> ProtocolClient::takeMessages() {
    // Messages keep their order, so everything else is here when this answer is.
    const qsizetype count = waitForResponse(TcpPingRequest(Request::nextRequestId(), 0, 0));
    // The index of the ping response equals the number of messages before it. With three before
    // it, count is 3: three are returned and four removed, and anything behind the response stays
    // for the next call.
    const QList<Message> messages = m_messages.first(count);
    m_messages.remove(0, count + 1);
    return messages;
}

QStringList ProtocolClient::takeMessageNames() {
    QStringList names;
    for (const Message& message : takeMessages())
        names.append(message->type().name());
    return names;
}

qsizetype ProtocolClient::waitForResponse(const Request& request) {
    m_connection->send(request);
    return waitFor(
        [&request](const NetworkMessage& message) {
            // The search begins at the oldest message, so an error event still held from before
            // also ends the process here, not only one caused by this request.
            if (message.type() == NetworkMessageType::ServerErrorEvent)
                qFatal("Refused: %s", qPrintable(message.toString()));
            return message.isResponse() &&
                   static_cast<const Response&>(message).requestId() == request.requestId();
        },
        qPrintable(request.type().name()));
}

// Returns the index of the first message that isWanted accepts. The index never goes back, so a
// message is examined once per call.
template <class Condition>
qsizetype ProtocolClient::waitFor(Condition isWanted, const char* subject) {
    // One deadline covers the whole wait, so a stream of unwanted messages does not extend it.
    const QDeadlineTimer deadline(PatienceMillis);
    for (qsizetype index = 0;; ++index) {
        // A loop and not a single check, because received frames need not add a message to the
        // list.
        while (index == m_messages.size()) {
            if (!m_connection->waitForFrames(deadline))
                qFatal("The server leaves the client waiting: %s", subject);
        }
        if (isWanted(*m_messages.at(index)))
            return index;
    }
}
