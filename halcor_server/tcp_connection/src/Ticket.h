#pragma once

#include <QObject>
#include <QSharedPointer>

// Kept by whoever does something for a client beyond one call, on any thread. It tells its end on the main
// thread, by destroyed(), when the last holder has let it go.
using Ticket = QSharedPointer<QObject>;

// For the main thread.
inline Ticket createTicket() {
    return Ticket(new QObject, &QObject::deleteLater);
}
