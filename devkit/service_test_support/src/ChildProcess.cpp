/*
 * The child asks Linux for SIGKILL when the thread that started it ends.
 */
#include "ChildProcess.h"

#include <csignal>
#include <sys/prctl.h>

ChildProcess::ChildProcess() {
    setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGKILL); });
}
