/*
 * Holds what responses have in common: the id that ties one to its request, and the outcome.
 * Derived classes add their own data and pick one of the two protected constructors.
 */
#pragma once

#include "NetworkMessage.h"
#include "ResponseError.h"

namespace client_server_protocol {

// The answer to one request.
class Response : public NetworkMessage {
public:
    bool isResponse() const override { return true; }
    QString toString() const override;

    int requestId() const { return m_requestId; }
    const ResponseError& error() const { return m_error; }

protected:
    // A null response keeps id 0 and no error, so hasError() alone does not tell it from a
    // success.
    explicit Response(NetworkMessageType type) : NetworkMessage(type, true) {}
    Response(NetworkMessageType type, int requestId, const ResponseError& error)
        : NetworkMessage(type, false), m_requestId(requestId), m_error(error) {}

private:
    friend struct MessageLayout;
    int m_requestId = 0;
    ResponseError m_error;
};

} // namespace client_server_protocol
