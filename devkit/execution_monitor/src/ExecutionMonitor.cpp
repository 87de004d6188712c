/*
 * Runs functions so that an escaping exception ends in the log and a return value, on threads
 * prepared to handle a stack overflow.
 */
#include "ExecutionMonitor.h"

#include "AlternateSignalStack.h"
#include "CrashReporter.h"

#include <QDebug>
#include <QThread>
#include <QTimer>

#include <csignal>

using namespace std::chrono_literals;

int ExecutionMonitor::execute(const std::function<void()>& function) {
    // Made by a thread's first call and kept until the thread ends, so it also serves crashes
    // after this function has returned.
    thread_local const AlternateSignalStack signalStack;
    try {
        function();
        return 0;
    } catch (const std::exception& exception) {
        qCritical("std::exception: %s", exception.what());
    } catch (...) {
        qCritical("Unexpected exception");
    }
    return 1;
}

void ExecutionMonitor::insistOn(QObject* context, const std::function<void()>& function) {
    if (execute(function) != 0)
        QTimer::singleShot(1min, context, [context, function] { insistOn(context, function); });
}

void ExecutionMonitor::writeCrashReportsTo(const QString& directory) {
    CrashReporter::install(directory);
}

void ExecutionMonitor::simulateCrashInCurrentThread() {
    std::raise(SIGSEGV);
}

void ExecutionMonitor::simulateCrashInNewThread() {
    // Goes through execute() so that the new thread gets its signal stack too.
    QThread* thread = QThread::create([] { execute(&simulateCrashInCurrentThread); });
    thread->setObjectName("ExecutionMonitorCrashSimulatorWorkerThread");
    thread->start();
}
