/*
 * Runs one FileHashCalculatorTask on the global pool and passes its signals on. The task's id
 * links the two: it marks the calculator as started and lets the destructor interrupt the work.
 */
#include "FileHashCalculator.h"

#include "FileHashCalculatorTask.h"

#include <QDebug>
#include <QThreadPool>

FileHashCalculator::FileHashCalculator(const QString& filePath, QObject* parent)
    : QObject(parent), m_filePath(filePath) {}

FileHashCalculator::~FileHashCalculator() {
    SmartRunnable::requestInterruption(m_taskId);
}

void FileHashCalculator::startAndDeleteWhenFinished() {
    if (m_taskId != -1) {
        qCritical() << "This method can only be called once for a single instance of FileHashCalculator.";
        return;
    }
    auto* task = new FileHashCalculatorTask(m_filePath);
    m_taskId = task->smartRunnableId();
    // Connected before start(), since the task may finish at once and its signals would be lost.
    connect(task, &FileHashCalculatorTask::progress, this, &FileHashCalculator::progress);
    connect(task, &FileHashCalculatorTask::finished, this, &FileHashCalculator::onFinished);
    QThreadPool::globalInstance()->start(task);
}

void FileHashCalculator::onFinished(const QByteArray& result, const QString& errorString) {
    Q_EMIT finished(result, errorString);
    // Still runs after the receivers of finished(), so none of them may delete this object
    // directly.
    deleteLater();
}
