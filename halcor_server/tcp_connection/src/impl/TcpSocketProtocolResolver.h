#pragma once

#include <QPointer>
#include <QSslSocket>

// Finds out what a new client speaks by peeking at its first bytes. It owns the socket
// until takeSocket(), and closes it when 10 seconds pass without a decision.
class TcpSocketProtocolResolver : public QObject {
    Q_OBJECT

public:
    enum class Protocol {
        Undefined, // more bytes are needed
        DataFrame,
        Http,
        WebSocket,
        Ssl,
        Unknown
    };

    TcpSocketProtocolResolver(QSslSocket* socket, QObject* parent);
    ~TcpSocketProtocolResolver() override;

    Protocol protocol() const { return m_protocol; }
    // Null when the socket is gone.
    QSslSocket* takeSocket();

Q_SIGNALS:
    // On a later event-loop turn than the decision.
    void resolved();

private:
    bool tryResolveProtocol();
    static Protocol resolve(QSslSocket* socket);

    QPointer<QSslSocket> m_socket;
    Protocol m_protocol = Protocol::Undefined;
};
