#pragma once

#include "NetworkMessage.h"

namespace client_server_protocol {

// A message that expects one response, which repeats its id.
class Request : public NetworkMessage {
public:
    bool isRequest() const override { return true; }
    QString toString() const override;

    int requestId() const { return m_requestId; }
    // For requests that this process builds itself; callable from any thread.
    static int nextRequestId();

protected:
    explicit Request(NetworkMessageType type) : NetworkMessage(type, true) {}
    Request(NetworkMessageType type, int requestId) : NetworkMessage(type, false), m_requestId(requestId) {}

private:
    friend struct MessageLayout;
    int m_requestId = 0;
};

} // namespace client_server_protocol
