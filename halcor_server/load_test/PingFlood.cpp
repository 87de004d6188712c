#include "PingFlood.h"

#include "ProtocolConnection.h"
#include "diagnostics/ping/TcpPingRequest.h"

using namespace client_server_protocol;

namespace {

constexpr int VolleySize = 100;

} // namespace

PingFlood::PingFlood(const HostPort& server, int clientCount) {
    const QByteArray volley =
        TcpPingRequest(Request::nextRequestId(), 0, 0).toFrame(false).repeated(VolleySize);
    for (int i = 0; i < clientCount; ++i) {
        m_threads.start([server, volley](QObject* client) {
            auto* connection = new ProtocolConnection(server, client);
            QObject::connect(connection, &ProtocolConnection::frameReceived, connection,
                             [connection, volley, answerCount = 0]() mutable {
                                 if (++answerCount % VolleySize == 0)
                                     connection->send(volley);
                             });
            connection->send(volley + volley);
        });
    }
}
