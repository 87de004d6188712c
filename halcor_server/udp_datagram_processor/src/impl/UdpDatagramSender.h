#pragma once

#include "AesCrypt.h"
#include "UdpRoute.h"

#include <memory>
#include <vector>

namespace udp_datagram_processor_impl {

class UdpConnection;
class UdpSocket;

// Seals messages for their receivers, and sends them when flush() is called or its memory is full.
class UdpDatagramSender {
public:
    explicit UdpDatagramSender(UdpSocket* socket);

    // The message comes as the second element of its datagram; one that is too large is dropped.
    void send(const QByteArray& messageElement, const UdpConnection* receiver);
    void flush();

private:
    const char* nextIv();
    void enqueue(const UdpConnection* receiver, char* datagram, qsizetype size);

    UdpSocket* const m_socket;
    AesCrypt m_aesCrypt;
    QByteArray m_ivs;
    qsizetype m_usedIvsSize = 0;

    const std::unique_ptr<char[]> m_buffer;
    qsizetype m_usedSize = 0;
    // The headers point into the two others, which therefore never grow.
    std::vector<mmsghdr> m_headers;
    std::vector<UdpRoute> m_routes;
    std::vector<iovec> m_parts;
};

} // namespace udp_datagram_processor_impl
