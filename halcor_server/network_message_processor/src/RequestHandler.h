#pragma once

#include "core/Response.h"

#include <QObject>
#include <QSharedPointer>

#include <functional>

class Engine;
class HalcorServer;
class TcpConnection;
class UserSession;

// Serves one request: it is made for it, answers it once and deletes itself.
class RequestHandler : public QObject {
    Q_OBJECT

public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Response = client_server_protocol::Response;

    struct Origin {
        HalcorServer* server = nullptr;
        QByteArray connectionId = {}; // empty when the request came by other means than a client's connection
        qint64 userId = -1;           // -1 before log-in
        QByteArray userSessionId = {};
    };

    // The response may come before this returns: connect to responseCreated() first.
    virtual void startAndDeleteLater() = 0;

Q_SIGNALS:
    void responseCreated(const QSharedPointer<const client_server_protocol::Response>& response);

protected:
    void setOrigin(const Origin& origin) { m_origin = origin; }
    const Origin& origin() const { return m_origin; }
    HalcorServer* server() const { return m_origin.server; }
    Engine* engine() const;
    qint64 userId() const { return m_origin.userId; }

    // Null when it is gone, or was never there. Ask again after every wait.
    TcpConnection* findRequesterConnection() const;
    UserSession* findRequesterSession() const;
    // Events that are for the requester alone.
    void sendToRequester(const NetworkMessage& message) const;

    // Ends the handler. Only the first response counts.
    void finalize(const QSharedPointer<const Response>& response);
    // Does so with a response that takes long to make. Its maker runs on a thread of the pool:
    // it may read the handler's request and its own copies, and nothing else.
    void finalizeFromThreadPool(const std::function<QSharedPointer<const Response>()>& createResponse);

private:
    Origin m_origin;
    bool m_isFinalized = false;
};
