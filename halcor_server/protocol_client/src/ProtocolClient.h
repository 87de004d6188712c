#pragma once

#include "ProtocolConnection.h"
#include "core/Request.h"
#include "core/Response.h"

#include <QStringList>

#include <memory>

namespace client_server_protocol {
class LoginResponse;
}

// A client program that asks, waits for the answer, and remembers in order all it was told.
// It needs no event loop. An answer that never comes ends the process, and so does a refusal
// where the result is an id.
class ProtocolClient {
public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Message = QSharedPointer<const NetworkMessage>;

    // Of everybody for whom nothing else is said.
    static QString defaultPassword() { return QStringLiteral("Correct-horse-9"); }

    // Shakes hands.
    explicit ProtocolClient(const HostPort& server, bool readsCompressedMessages = false);

    client_server_protocol::LoginResponse logIn(const QString& userName,
                                                const QString& password = defaultPassword());

    qint64 createUser(const QString& userName, const QString& password = defaultPassword());
    qint64 createPublicRoom(const QString& roomName, const QList<qint64>& userIds);
    // A comment when it has a parent.
    qint64 createTextMessage(qint64 roomId, const QString& text, qint64 parentTextMessageId = 0);

    template <class ResponseType>
    ResponseType ask(const client_server_protocol::Request& request) {
        const Message response = m_messages.at(waitForResponse(request));
        const auto* typed = dynamic_cast<const ResponseType*>(response.get());
        if (!typed)
            qFatal("Unexpected answer: %s", qPrintable(response->toString()));
        return *typed;
    }
    // For what must not be refused.
    template <class ResponseType>
    ResponseType askSuccessfully(const client_server_protocol::Request& request) {
        const auto response = ask<ResponseType>(request);
        if (response.error().hasError())
            qFatal("Refused: %s", qPrintable(response.toString()));
        return response;
    }

    // For messages that have no answer. It leaves with the next question.
    void send(const NetworkMessage& message) { m_connection->send(message); }

    // For what the server sends in its own time.
    Message waitForMessage(client_server_protocol::NetworkMessageType type);
    // Everything that the server has sent up to now and since the last call, answers included.
    QList<Message> takeMessages();
    QStringList takeMessageNames();
    // Those of one type; the others are gone, too.
    template <class MessageType>
    QList<QSharedPointer<const MessageType>> takeMessagesOfType() {
        QList<QSharedPointer<const MessageType>> typedMessages;
        for (const Message& message : takeMessages()) {
            if (const auto typed = message.dynamicCast<const MessageType>())
                typedMessages.append(typed);
        }
        return typedMessages;
    }

    // For a use of another kind; this client is of no use any more.
    std::unique_ptr<ProtocolConnection> takeConnection();

private:
    // These give the message's place in the list.
    qsizetype waitForResponse(const client_server_protocol::Request& request);
    template <class Condition>
    qsizetype waitFor(Condition isWanted, const char* subject);

    std::unique_ptr<ProtocolConnection> m_connection;
    QList<Message> m_messages;
};
