#pragma once

#include <functional>

class QObject;
class QString;

class ExecutionMonitor {
public:
    // Runs the function on the calling thread. An exception that escapes it is logged and
    // ends here: 1 then, otherwise 0.
    static int execute(const std::function<void()>& function);

    // For what nobody will ask for again: when an exception escapes the function, it runs again after a
    // minute, as long as the context lives. A full disk may have room later.
    static void insistOn(QObject* context, const std::function<void()>& function);

    // From now on a crash leaves a text file in this directory, which tells where it happened. That of a
    // stack that has overflowed does so only on threads that have called execute().
    static void writeCrashReportsTo(const QString& directory);

    // To try that out. The first one does not return.
    static void simulateCrashInCurrentThread();
    static void simulateCrashInNewThread();
};
