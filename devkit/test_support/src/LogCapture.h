#pragma once

#include <QStringList>

// Collects everything logged while it lives, from any thread, instead of printing it.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    // The lines so far, each as its message text alone; the collected lines are dropped.
    QStringList take();

private:
    QtMessageHandler m_previous;
};
