#pragma once

#include "Permission.h"
#include "RequestHandler.h"
#include "core/Request.h"

#include <QObject>

class HalcorServer;
class NetworkMessageStatistician;
class TcpConnection;

// Takes every message that clients send to the one place that serves it. Whoever waits for something
// meanwhile, and what they wait for, ends with it.
class NetworkMessageProcessor : public QObject {
    Q_OBJECT

public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Request = client_server_protocol::Request;

    NetworkMessageProcessor(HalcorServer* server, QObject* parent);

    HalcorServer* server() const { return m_origin.server; }

    void onNetworkMessage(const NetworkMessage& networkMessage, TcpConnection* connection);

    // For requests that don't come over a client's connection. Null when nothing serves such a
    // request; the first serves only those that may come before log-in. Permission is the caller's
    // to check.
    RequestHandler* tryCreateRequestHandler(const Request& request) const;
    RequestHandler* tryCreateRequestHandler(const Request& request, qint64 userId,
                                            const QByteArray& userSessionId) const;
    // Logs a denial.
    Permission checkPermission(const NetworkMessage& networkMessage, qint64 userId) const;

private:
    void process(const NetworkMessage& networkMessage, TcpConnection* connection, const Ticket& answerTicket);
    void handle(const NetworkMessage& networkMessage, TcpConnection* connection, const Ticket& answerTicket);

    const RequestHandler::Origin m_origin; // of all requests
    NetworkMessageStatistician* const m_statistician;
};
