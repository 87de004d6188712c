#pragma once

#include <QSslSocket>

#include <memory>

namespace tcp_connection_impl {

// Finds out what a new client speaks by peeking at its first bytes. It closes the socket when that is not
// taken over within 10 seconds.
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

    TcpSocketProtocolResolver(std::unique_ptr<QSslSocket> socket, QObject* parent);
    ~TcpSocketProtocolResolver() override;

    Protocol protocol() const { return m_protocol; }
    const QSslSocket& socket() const { return *m_socket; }
    std::unique_ptr<QSslSocket> takeSocket();

Q_SIGNALS:
    // On a later event-loop turn than the decision.
    void resolved();

private:
    void tryResolveProtocol();
    Protocol resolve();
    Protocol resolveGetRequest();

    std::unique_ptr<QSslSocket> m_socket;
    Protocol m_protocol = Protocol::Undefined;
    // What the lines of a GET request have told so far: they may come byte by byte.
    qsizetype m_readSize = 0;
    bool m_hasUpgrade = false;
    bool m_hasConnection = false;
};

} // namespace tcp_connection_impl
