#pragma once

#include "NetworkId.h"
#include "Ticket.h"
#include "core/Request.h"
#include "core/Response.h"

#include <QObject>
#include <QSharedPointer>

#include <atomic>
#include <functional>

class AttachmentFileStorage;
class Engine;
class HalcorServer;
class QThreadPool;
class TcpConnection;
class UserSession;

namespace network_message_processor_impl {
class EmailAddressVerificationDataPool;
class RegistrationLimits;
class TurnQueue;
class WrongPasswords;
} // namespace network_message_processor_impl

// Serves one request: it is made for it, answers it once and deletes itself.
class RequestHandler : public QObject {
    Q_OBJECT

public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Response = client_server_protocol::Response;

    struct Origin {
        HalcorServer* server = nullptr;
        // Owns the handler, and what follows, which all handlers share. When the server ends, that is gone
        // before them: no handler's destructor may touch it.
        QObject* parent = nullptr;
        AttachmentFileStorage* attachmentFileStorage = nullptr;
        network_message_processor_impl::TurnQueue* directoryQueue = nullptr;
        network_message_processor_impl::TurnQueue* codeMailQueue = nullptr;
        network_message_processor_impl::EmailAddressVerificationDataPool* verificationDataPool = nullptr;
        network_message_processor_impl::RegistrationLimits* registrationLimits = nullptr;
        network_message_processor_impl::WrongPasswords* wrongPasswords = nullptr;
        QThreadPool* threadPool = nullptr;

        QByteArray connectionId = {}; // empty when the request came by other means than a client's connection
        qint64 userId = -1;           // -1 before log-in
        QByteArray userSessionId = {};
        Ticket answerTicket = {}; // goes along with a large answer
    };

    // The response may come before this returns: connect to responseCreated() first.
    void startAndDeleteLater();

    const Ticket& answerTicket() const { return m_origin.answerTicket; }

Q_SIGNALS:
    void responseCreated(const QSharedPointer<const client_server_protocol::Response>& response);
    // Instead of a response, from the end of a handler that had none: something it needs has failed.
    void failed(const client_server_protocol::Request& request);

protected:
    void setOrigin(const Origin& origin) { m_origin = origin; }
    const Origin& origin() const { return m_origin; }
    HalcorServer* server() const { return m_origin.server; }
    Engine* engine() const;
    qint64 userId() const { return m_origin.userId; }

    // Null when it is gone, or was never there. Ask again after every wait.
    TcpConnection* findRequesterConnection() const;
    UserSession* findRequesterSession() const;
    QHostAddress requesterAddress() const;
    NetworkId requesterNetwork() const { return networkIdOf(requesterAddress()); }
    // Events that are for the requester alone.
    void sendToRequester(const NetworkMessage& message) const;

    // For what is connected to the end of a wait, where nothing else would catch what it throws: then the
    // requester is told, and the handler ends. The return type is named for connect(), which learns from it
    // how many of the signal's arguments the function takes.
    template <class Function>
    auto guarded(Function function) {
        return [this, function](
                   const auto&... arguments) -> std::invoke_result_t<Function, decltype(arguments)...> {
            run([&] { function(arguments...); });
        };
    }

    // Until the handler ends, no more is read from its client than is on its way already. For whoever waits:
    // nobody may have any number of requests wait at once.
    void holdBackNextMessages();
    // For answers that nobody else would take.
    void endWithConnection();
    // For large answers that are not ready at once, in place of WithLargeAnswer: the requests behind them
    // don't wait for them. The handler ends when the client leaves before there is room.
    void whenThereIsRoom(const std::function<void()>& answer);

    // For the destructor that still has the request.
    void reportFailureUnlessFinalized(const client_server_protocol::Request& request);
    // Ends the handler. Only the first response counts.
    void finalize(const QSharedPointer<const Response>& response);
    // Does so with a response that takes long to make, or to encode. Its maker runs on a thread of the pool:
    // it may read the handler's request and its own copies, and nothing else. Such answers of a client keep
    // the order of its requests. Not after endWithConnection() or whenThereIsRoom(): with these the handler
    // ends as soon as its client leaves, even while the maker reads it.
    void finalizeFromThreadPool(const std::function<QSharedPointer<const Response>()>& createResponse);
    bool isFinalized() const { return m_isFinalized; }

private:
    // Gets to finalize(), now or after a wait.
    virtual void start() = 0;
    void run(const std::function<void()>& function);

    Origin m_origin;
    Ticket m_delayTicket;
    bool m_isFinalized = false;
    std::atomic<bool> m_hasClientLeft = false; // while the pool was to make the response
};
