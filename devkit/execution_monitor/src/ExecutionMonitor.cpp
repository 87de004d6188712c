#include "ExecutionMonitor.h"

#include <QDebug>

int ExecutionMonitor::execute(const std::function<void()>& function) {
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
