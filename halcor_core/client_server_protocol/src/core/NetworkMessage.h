#pragma once

#include "ArgList.h"
#include "MessageLimits.h"
#include "NetworkMessageType.h"

#include <QDebug>
#include <QSharedPointer>

#include <memory>

namespace client_server_protocol {

class Request;
class Response;
class ResponseError;

// One unit of the client protocol: a passive value, never changed once it is built.
// Copies share their encoded bytes, so an event that goes to a thousand connections
// is serialised and compressed once.
class NetworkMessage {
public:
    virtual ~NetworkMessage();
    virtual bool isRequest() const { return false; }
    virtual bool isResponse() const { return false; }
    virtual ArgList toArgs() const = 0;
    virtual QString toString() const = 0;

    NetworkMessageType type() const { return m_type; }
    // A null message stands for arguments that could not be read.
    bool isNull() const { return m_isNull; }

    // How long the arguments were, after inflating, when the factory read them; 0 for a message made here.
    qsizetype receivedArgsSize() const { return m_receivedArgsSize; }

    // For answers and log lines about messages that are refused: long ones tell only their type and size.
    QString toLogString() const;

    // The message behind its type number, as it travels in frames and datagrams.
    QByteArray toByteArray(bool isCompressionAllowed) const;
    // The same as one whole DataFrame. May be called by several threads at once.
    const QByteArray& toFrame(bool isCompressionAllowed) const;

    // A new message of the class that the bytes name, or null after a log line. Compressed arguments may
    // inflate to maxArgsSize.
    static NetworkMessage* createFromByteArray(QByteArray serializedNetworkMessage,
                                               qsizetype maxArgsSize = MessageLimits::MaxArgsSize);
    static bool isCompressed(const QByteArray& serializedNetworkMessage);
    // The size that the arguments have after inflating, as their sender states it.
    static qsizetype statedArgsSize(const QByteArray& serializedNetworkMessage);
    NetworkMessage* clone() const;
    // Null for a request whose refusal is told in a ServerErrorEvent instead.
    static QSharedPointer<Response> createErrorResponse(const Request& request, const ResponseError& error);

    // Names a user session to others without giving it away.
    static QByteArray userSessionIdHash(const QByteArray& userSessionId);

protected:
    NetworkMessage(NetworkMessageType type, bool isNull);
    NetworkMessage(const NetworkMessage&) = default;
    NetworkMessage& operator=(const NetworkMessage&) = default;

    // For readers that refuse their arguments. The log limits the lines of each place, and whoever sends
    // wrong arguments of every type must not get hundreds of limits.
    static QDebug readErrorLog(const char* function);

private:
    friend struct MessageLayout;
    struct EncodedForms;

    QByteArray encode(bool isCompressed) const;

    NetworkMessageType m_type;
    bool m_isNull;
    qsizetype m_receivedArgsSize = 0;
    std::shared_ptr<EncodedForms> m_encodedForms;
};

// How the factory handles one message class; each class brings its own.
struct MessageOperations {
    NetworkMessage* (*read)(const ArgList& args); // gives the null message for arguments that it refuses
    NetworkMessage* (*copy)(const NetworkMessage& message);
    Response* (*createError)(int requestId, const ResponseError& error); // null when the class is no response
};

} // namespace client_server_protocol
