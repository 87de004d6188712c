#pragma once

#include "LogSeverity.h"

#include <QFileInfo>

// Writes what Qt's message functions are given to standard error, one line for each event:
// "14:05:09:123 CRITICAL Class::method:42 - message", ended by CR LF.
// What comes too often from one place is left out, and counted in the next line from there; only debug lines
// never are.
class ApplicationLogger {
public:
    // From now on, for all threads. Less severe events than the given level are dropped.
    static void install(LogSeverity maximumSeverity = LogSeverity::Debug);

    // From now on, a crash leaves a report in this directory.
    static void keepCrashReportsIn(const QString& directory);
    // The oldest first.
    static QFileInfoList crashReportFilesListedByTime();
    // False when some are left.
    static bool removeAllCrashReportFiles();
};
