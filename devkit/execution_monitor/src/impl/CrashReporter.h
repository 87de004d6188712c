#pragma once

#include <QString>

// Writes down where the process has crashed, and ends it.
class CrashReporter {
public:
    // For the whole process.
    static void install(const QString& directory);
};
