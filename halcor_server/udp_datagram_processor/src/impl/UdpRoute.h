#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

namespace udp_datagram_processor_impl {

// The way on which a datagram came. One that goes back leaves from the local address at which that one
// arrived: on a host with several, no other gets through the peer's router.
struct UdpRoute {
    // An IPv4 address lies in it as a sockaddr_in, with the port at the same place.
    sockaddr_in6 peer = {};
    socklen_t peerSize = 0;
    // The kernel's own note of the local address.
    alignas(cmsghdr) char control[CMSG_SPACE(sizeof(in6_pktinfo))] = {};
    size_t controlSize = 0;

    bool isReachable() const { return peer.sin6_port != 0; }
};

} // namespace udp_datagram_processor_impl
