#pragma once

#include "Ticket.h"

#include <QObject>
#include <QQueue>

#include <functional>

namespace tcp_connection_impl {

// Lets two of the requests that one client's large answers need be worked on at a time, in their order.
class LargeAnswerQueue : public QObject {
public:
    using Answer = std::function<void(const Ticket& ticket)>;

    using QObject::QObject;

    // The second ticket goes with the waiting request.
    void enqueue(const Answer& answer, const Ticket& waitingTicket);
    // The client has left: what waits is not worth answering, nor is what still comes.
    void close();

private:
    struct Request {
        Answer answer;
        Ticket waitingTicket;
    };

    void onAnswerGone();
    void answerNext();

    QQueue<Request> m_requests;
    int m_answerCount = 0;
    bool m_isClosed = false;
};

} // namespace tcp_connection_impl
