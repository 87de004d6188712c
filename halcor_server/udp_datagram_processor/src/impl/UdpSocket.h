#pragma once

#include "UdpRoute.h"

#include <QObject>
#include <QSocketNotifier>

#include <memory>
#include <span>

class QHostAddress;

namespace udp_datagram_processor_impl {

// QUdpSocket takes a system call for each datagram that it sends, this one takes one for many.
class UdpSocket : public QObject {
    Q_OBJECT

public:
    static constexpr qsizetype MaxDatagramSize = 65'507;

    explicit UdpSocket(QObject* parent);
    ~UdpSocket() override;

    // Gives up the address that it had; false when the new one is not to be had.
    bool bind(const QHostAddress& address, quint16 port);
    // False when there is none.
    bool receive(QByteArray* datagram, UdpRoute* route);
    void send(std::span<mmsghdr> datagrams);

Q_SIGNALS:
    void readyRead();

private:
    void close();
    void enlargeBuffers();

    int m_descriptor = -1;
    std::unique_ptr<QSocketNotifier> m_notifier;
    const std::unique_ptr<char[]> m_inBuffer;
};

} // namespace udp_datagram_processor_impl
