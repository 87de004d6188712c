#pragma once

#include <QRunnable>
#include <QtGlobal>

// A task for a thread pool that can be asked to stop by its id, from any thread and
// at any time, also when the pool has run and deleted it long ago.
class SmartRunnable : public QRunnable {
public:
    SmartRunnable();
    ~SmartRunnable() override;

    void run() final;

    // To be read before the pool gets the task.
    qint64 smartRunnableId() const { return m_id; }
    static void requestInterruption(qint64 smartRunnableId);

protected:
    // The work. An exception that leaves it is logged.
    virtual void runMonitored() = 0;
    // To be asked between the steps of the work.
    bool isInterruptionRequested() const;

private:
    const qint64 m_id;
};
