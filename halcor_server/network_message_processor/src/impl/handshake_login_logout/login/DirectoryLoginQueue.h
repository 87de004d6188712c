#pragma once

#include "LoginViaDirectoryServerRoutine.h"

#include <QSet>

namespace network_message_processor_impl {

// Strangers must not make the server open any number of connections to the directory: log-ins there wait for
// their turn.
class DirectoryLoginQueue : public QObject {
    Q_OBJECT

public:
    explicit DirectoryLoginQueue(HalcorServer* server);

    void start(LoginViaDirectoryServerRoutine* routine);

private:
    void onDestroyed(QObject* routine);

    QSet<QObject*> m_underWay;
    QList<LoginViaDirectoryServerRoutine*> m_waiting;
};

} // namespace network_message_processor_impl
