/*
 * Lets a client crash the server on purpose, fetch the newest crash reports and delete the report
 * files. Reports are read from the files that ApplicationLogger lists, limited both by number and
 * by total size. Reading them may take long, so it runs in the thread pool, while the other two
 * requests are handled directly.
 */
#include "ApplicationLogger.h"
#include "ExecutionMonitor.h"
#include "RequestHandlerFactory.h"
#include "core/MessageLimits.h"
#include "core/RecordSize.h"
#include "diagnostics/SimulateServerCrashRequest.h"
#include "diagnostics/server_crash_reports/DeleteServerCrashReportsRequest.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsRequest.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class SimulateServerCrashRequestHandler
    : public Handler<SimulateServerCrashRequest, SimulateServerCrashResponse> {
    // The numbers are compared with what the client sends, so they must not change. Another value
    // causes no crash and just gets the answer.
    enum CrashThread { CurrentThread = 0, NewThread = 1 };

    Response handle() override {
        if (m_request.crashThreadType() == CurrentThread)
            ExecutionMonitor::simulateCrashInCurrentThread();
        if (m_request.crashThreadType() == NewThread)
            ExecutionMonitor::simulateCrashInNewThread();
        return answer();
    }
};

QStringList newestCrashReports(int limit) {
    const QFileInfoList files = ApplicationLogger::crashReportFilesListedByTime();
    QStringList reports;
    qsizetype size = 0;
    // Goes backwards through the list sorted by time, to take the newest first. A limit of zero or
    // less gives an empty list, and a file that cannot be opened does not count towards the limit.
    for (auto info = files.crbegin(); info != files.crend() && reports.size() < limit; ++info) {
        QFile file(info->absoluteFilePath());
        if (!file.open(QIODevice::ReadOnly))
            continue;
        const QString report =
            "File: "_L1 + file.fileName() + "\r\n\r\n"_L1 + QString::fromUtf8(file.readAll());
        // Counted before the report is added, so the one that would exceed the limit is left out
        // and ends the loop, even if an older, smaller one would still fit. If the limit were 100,
        // sizes of 60, 50 and 10 would give only the first report.
        size += RecordSize::of(report);
        if (size > MessageLimits::MaxAnswerSize)
            break;
        reports.append(report);
    }
    return reports;
}

class ServerCrashReportsRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<ServerCrashReportsRequest, ServerCrashReportsResponse>> {
    void start() override {
        finalizeFromThreadPool([this] { return answer(newestCrashReports(m_request.limit())); });
    }
};

class DeleteServerCrashReportsRequestHandler
    : public Handler<DeleteServerCrashReportsRequest, DeleteServerCrashReportsResponse> {
    Response handle() override {
        return ApplicationLogger::removeAllCrashReportFiles() ? answer()
                                                              : failure(u"Cannot delete all crash reports"_s);
    }
};

} // namespace

HandlerTable crashHandlers() {
    return handlerTable<SimulateServerCrashRequestHandler, ServerCrashReportsRequestHandler,
                        DeleteServerCrashReportsRequestHandler>();
}

} // namespace network_message_processor_impl
