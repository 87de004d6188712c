#pragma once

#include <QThread>

// A thread for one object, which gets its calls by QMetaObject::invokeMethod().
class WorkerThread : public QThread {
public:
    // Takes the worker over, and the event dispatcher if it doesn't do with Qt's.
    WorkerThread(const QString& name, QObject* worker, QAbstractEventDispatcher* eventDispatcher = nullptr);
    // Returns when the worker has done all that it was asked for, and is gone.
    ~WorkerThread() override;

protected:
    void run() override;

private:
    QObject* const m_worker;
};
