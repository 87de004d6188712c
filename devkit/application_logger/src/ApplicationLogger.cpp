#include "ApplicationLogger.h"

#include "ExecutionMonitor.h"
#include "LogLimit.h"

#include <QDir>

#include <atomic>
#include <cstdio>

using namespace Qt::StringLiterals;

namespace {

std::atomic<LogSeverity> maximumSeverity;
QString crashReportDirectory; // empty when nobody keeps them

// They live until the process ends: threads and static objects log until then.
LogLimit& limitOf(LogSeverity severity) {
    static LogLimit& problems = *new LogLimit(20);
    // A directory's people are named one by one when they come or leave.
    static LogLimit& news = *new LogLimit(5000);
    return severity == LogSeverity::Info ? news : problems;
}

void writeEvent(QtMsgType type, const QMessageLogContext& context, const QString& message) {
    const LogSeverity severity = LogSeverity::fromMessageType(type);
    if (severity > maximumSeverity.load(std::memory_order_relaxed))
        return;
    QString remark;
    if (severity != LogSeverity::Fatal && severity != LogSeverity::Debug) {
        const std::optional<int> leftOutCount = limitOf(severity).admit(context);
        if (!leftOutCount)
            return;
        if (*leftOutCount > 0)
            remark = u" (%1 lines like this left out before)"_s.arg(*leftOutCount);
    }
    const QByteArray line = (qFormatLogMessage(type, context, message) + remark + "\r\n"_L1).toUtf8();
    // One call, so that lines of different threads never mix.
    std::fwrite(line.constData(), 1, line.size(), stderr);
}

} // namespace

void ApplicationLogger::install(LogSeverity severity) {
    maximumSeverity = severity;
    qSetMessagePattern(u"%{time hh:mm:ss:zzz} "
                       "%{if-debug}DEBUG%{endif}%{if-info}INFO%{endif}%{if-warning}WARNING%{endif}"
                       "%{if-critical}CRITICAL%{endif}%{if-fatal}FATAL%{endif} "
                       "%{function}:%{line} - %{message}"_s);
    qInstallMessageHandler(writeEvent);
}

void ApplicationLogger::keepCrashReportsIn(const QString& directory) {
    crashReportDirectory = directory;
    ExecutionMonitor::writeCrashReportsTo(directory);
}

QFileInfoList ApplicationLogger::crashReportFilesListedByTime() {
    if (crashReportDirectory.isEmpty())
        return QFileInfoList();
    return QDir(crashReportDirectory).entryInfoList({u"*.txt"_s}, QDir::Files, QDir::Time | QDir::Reversed);
}

bool ApplicationLogger::removeAllCrashReportFiles() {
    bool isEverythingRemoved = true;
    for (const QFileInfo& file : crashReportFilesListedByTime())
        isEverythingRemoved &= QFile::remove(file.filePath());
    return isEverythingRemoved;
}
