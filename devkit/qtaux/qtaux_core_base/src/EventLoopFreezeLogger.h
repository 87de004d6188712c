#pragma once

#include <QElapsedTimer>
#include <QObject>
#include <QTimer>

// Logs how long the event loop of its thread stood still, whenever that was noticeable.
class EventLoopFreezeLogger : public QObject {
public:
    explicit EventLoopFreezeLogger(QObject* parent);

private:
    void onService();

    QTimer m_timer;
    QElapsedTimer m_sinceLastTick;
};
