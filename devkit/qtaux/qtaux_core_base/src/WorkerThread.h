#pragma once

#include <QThread>

// A thread for one object, which gets its calls by QMetaObject::invokeMethod().
class WorkerThread : public QThread {
public:
    // Takes the worker over.
    WorkerThread(const QString& name, QObject* worker);
    // Returns when the worker has done all that it was asked for, and is gone.
    ~WorkerThread() override;

protected:
    void run() override;

private:
    QObject* const m_worker;
};
