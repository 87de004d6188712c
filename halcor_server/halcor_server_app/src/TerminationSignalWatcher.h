#pragma once

#include <QObject>

// Turns SIGTERM and SIGINT into a signal of the event loop. One at most in a process.
class TerminationSignalWatcher : public QObject {
    Q_OBJECT

public:
    explicit TerminationSignalWatcher(QObject* parent);
    ~TerminationSignalWatcher() override;

Q_SIGNALS:
    void terminationRequested();
};
