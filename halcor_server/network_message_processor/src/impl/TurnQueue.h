#pragma once

#include "NetworkTurns.h"

#include <QObject>
#include <QSet>

#include <functional>

namespace network_message_processor_impl {

// Strangers must not make the server open any number of connections to the organisation's other servers:
// what needs one waits for its turn. The networks it comes from take turns, so that nobody can keep the
// others out.
class TurnQueue : public QObject {
    Q_OBJECT

public:
    struct Task {
        const QObject* owner = nullptr; // the task ends with it
        qsizetype requestSize = 0;      // which it keeps in memory while it waits
        std::function<void()> start = {};
        std::function<void()> refuse = {}; // in place of start(), when too many wait

        friend bool operator==(const Task& left, const Task& right) { return left.owner == right.owner; }
    };

    TurnQueue(qsizetype maxUnderWay, QObject* parent) : QObject(parent), m_maxUnderWay(maxUnderWay) {}

    void add(const Task& task, NetworkId network);

private:
    void startNext();
    void onOwnerDestroyed(const QObject* owner, NetworkId network);

    const qsizetype m_maxUnderWay;
    QSet<const QObject*> m_underWay;
    NetworkTurns<Task> m_waiting;
};

} // namespace network_message_processor_impl
