#pragma once

#include <QObject>

// Turns SIGTERM, SIGINT and SIGHUP into a signal of the event loop, for as long as the process lives.
class TerminationSignalWatcher : public QObject {
    Q_OBJECT

public:
    explicit TerminationSignalWatcher(QObject* parent);

Q_SIGNALS:
    void terminationRequested();
};
