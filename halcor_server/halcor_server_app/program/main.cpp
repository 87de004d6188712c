/*
 * Runs the server under the execution monitor, whose nonzero result takes precedence over the
 * app's own exit code.
 */
#include "Allocator.h"
#include "ExecutionMonitor.h"
#include "HalcorServerApp.h"

int main(int argc, char** argv) {
    int exitCode = 0;
    const int monitorResult = ExecutionMonitor::execute(
        [&] { exitCode = HalcorServerApp(argc, argv, &Allocator::freeForGood).run(); });
    return monitorResult != 0 ? monitorResult : exitCode;
}
