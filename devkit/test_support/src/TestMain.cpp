#include "GuardedCoreApplication.h"
#include "TestRegistry.h"

#include <csignal>

namespace {

// Qt's sockets ignore the signal once a process, but every test class sets its own handlers.
void blockBrokenPipeSignal() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

} // namespace

int main(int argc, char** argv) {
    blockBrokenPipeSignal();
    GuardedCoreApplication application(argc, argv);
    return runRegisteredTests(application.arguments());
}
