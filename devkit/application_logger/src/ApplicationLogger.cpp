#include "ApplicationLogger.h"

#include "ExecutionMonitor.h"
#include "ThreadLogLimit.h"

#include <QDir>

#include <atomic>
#include <cstdio>

using namespace Qt::StringLiterals;

namespace {

std::atomic<LogSeverity> maximumSeverity;
QString crashReportDirectory; // empty when nobody keeps them

void writeEvent(QtMsgType type, const QMessageLogContext& context, const QString& message) {
    if (LogSeverity::fromMessageType(type) > maximumSeverity.load(std::memory_order_relaxed))
        return;
    ThreadLogLimit* const limit = ThreadLogLimit::current();
    if (limit && !limit->admitLine())
        return;
    const int leftOutCount = limit ? limit->takeLeftOutCount() : 0;
    const QString remark =
        leftOutCount > 0 ? u" (%1 lines before this left out)"_s.arg(leftOutCount) : QString();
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
