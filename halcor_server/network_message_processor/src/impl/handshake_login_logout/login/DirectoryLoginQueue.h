#pragma once

#include "LoginViaDirectoryServerRoutine.h"

#include <QMap>
#include <QSet>

class QHostAddress;

namespace network_message_processor_impl {

// Strangers must not make the server open any number of connections to the directory: log-ins there wait for
// their turn. The networks they come from take turns, so that nobody can keep the others out.
class DirectoryLoginQueue : public QObject {
    Q_OBJECT

public:
    explicit DirectoryLoginQueue(HalcorServer* server);

    void start(LoginViaDirectoryServerRoutine* routine, const QHostAddress& clientAddress);

private:
    using Routines = QList<LoginViaDirectoryServerRoutine*>;
    using RoutinesByNetwork = QMap<quint64, Routines>;

    void startNow(LoginViaDirectoryServerRoutine* routine);
    void startNext();
    void refuseOne();
    void onDestroyed(LoginViaDirectoryServerRoutine* routine, quint64 network);
    LoginViaDirectoryServerRoutine* takeWaiting(RoutinesByNetwork::iterator network, qsizetype index);

    QSet<LoginViaDirectoryServerRoutine*> m_underWay;
    RoutinesByNetwork m_waiting;
    int m_waitingCount = 0;
    quint64 m_lastNetwork = 0; // that had its turn
};

} // namespace network_message_processor_impl
