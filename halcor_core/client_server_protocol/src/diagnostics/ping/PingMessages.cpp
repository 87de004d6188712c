#include "TcpPingRequest.h"
#include "TcpPingResponse.h"

namespace client_server_protocol {

DEFINE_MESSAGE(TcpPingRequest)
DEFINE_MESSAGE(TcpPingResponse)

} // namespace client_server_protocol
