#pragma once

#include <QCoreApplication>

// A core application whose event loop outlives a failed database operation: the
// DataLayerException ends the delivery of the one event that led to it, and is logged.
class GuardedCoreApplication : public QCoreApplication {
public:
    using QCoreApplication::QCoreApplication;

    bool notify(QObject* receiver, QEvent* event) override;
};
