#pragma once

#include <functional>

class QString;

class ExecutionMonitor {
public:
    // Runs the function on the calling thread. An exception that escapes it is logged and
    // ends here: 1 then, otherwise 0.
    static int execute(const std::function<void()>& function);

    // From now on a crash leaves a text file in this directory, which tells where it happened. That of a
    // stack that has overflowed does so only on threads that have called execute().
    static void writeCrashReportsTo(const QString& directory);

    // To try that out. The first one does not return.
    static void simulateCrashInCurrentThread();
    static void simulateCrashInNewThread();
};
