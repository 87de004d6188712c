#pragma once

#include "LoginViaDirectoryServerRoutine.h"
#include "NetworkTurns.h"

#include <QSet>

namespace network_message_processor_impl {

// Strangers must not make the server open any number of connections to the directory: log-ins there wait for
// their turn. The networks they come from take turns, so that nobody can keep the others out.
class DirectoryLoginQueue : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void start(LoginViaDirectoryServerRoutine* routine, const QHostAddress& clientAddress);

private:
    void startNow(LoginViaDirectoryServerRoutine* routine);
    void onDestroyed(LoginViaDirectoryServerRoutine* routine, NetworkId network);

    QSet<LoginViaDirectoryServerRoutine*> m_underWay;
    NetworkTurns<LoginViaDirectoryServerRoutine*> m_waiting;
};

} // namespace network_message_processor_impl
