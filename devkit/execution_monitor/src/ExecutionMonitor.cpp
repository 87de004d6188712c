#include "ExecutionMonitor.h"

#include "AlternateSignalStack.h"
#include "CrashReporter.h"

#include <QDebug>
#include <QThread>

#include <csignal>

int ExecutionMonitor::execute(const std::function<void()>& function) {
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

void ExecutionMonitor::writeCrashReportsTo(const QString& directory) {
    CrashReporter::install(directory);
}

void ExecutionMonitor::simulateCrashInCurrentThread() {
    std::raise(SIGSEGV);
}

void ExecutionMonitor::simulateCrashInNewThread() {
    QThread* thread = QThread::create([] { execute(&simulateCrashInCurrentThread); });
    thread->setObjectName("ExecutionMonitorCrashSimulatorWorkerThread");
    thread->start();
}
