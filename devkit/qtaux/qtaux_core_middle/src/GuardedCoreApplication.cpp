/*
 * Catches DataLayerException around the delivery of each event; an exception of another type
 * passes through.
 */
#include "GuardedCoreApplication.h"

#include "DataLayerException.h"

#include <QDebug>

bool GuardedCoreApplication::notify(QObject* receiver, QEvent* event) {
    try {
        return QCoreApplication::notify(receiver, event);
    } catch (const DataLayerException& exception) {
        qCritical() << exception.toString();
        return false;
    }
}
