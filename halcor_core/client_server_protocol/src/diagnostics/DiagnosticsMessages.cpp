/*
 * Supplies the function bodies of the diagnostics messages, mostly through macros that expand to
 * the writer, reader, text form and common operations. Where a message needs its own reader, the
 * single macros are listed without one and fromArgs() is written by hand below. A describe() of
 * its own replaces the generated list of fields in the text form.
 */
#include "ArgReader.h"
#include "ClearStorageCacheRequest.h"
#include "ClearStorageCacheResponse.h"
#include "ServerHealthSerializer.h"
#include "SetUserSessionDiagnosticSettingsRequest.h"
#include "SimulateServerCrashRequest.h"
#include "server_crash_reports/DeleteServerCrashReportsRequest.h"
#include "server_crash_reports/ServerCrashReportsRequest.h"
#include "server_crash_reports/ServerCrashReportsResponse.h"
#include "server_health/ServerHealthRequest.h"
#include "server_health/ServerHealthResponse.h"

namespace client_server_protocol {

// Spelled out in parts because fromArgs() is defined below; the combined macro would define it a
// second time.
DEFINE_MESSAGE_WRITER(ClearStorageCacheRequest)
DEFINE_MESSAGE_TEXT(ClearStorageCacheRequest)
DEFINE_MESSAGE_OPERATIONS(ClearStorageCacheRequest)
DEFINE_MESSAGE(ClearStorageCacheResponse)
DEFINE_MESSAGE(SetUserSessionDiagnosticSettingsRequest)
DEFINE_MESSAGE(SetUserSessionDiagnosticSettingsResponse)
DEFINE_MESSAGE_WRITER(SimulateServerCrashRequest)
DEFINE_MESSAGE_TEXT(SimulateServerCrashRequest)
DEFINE_MESSAGE_OPERATIONS(SimulateServerCrashRequest)
DEFINE_MESSAGE(SimulateServerCrashResponse)
DEFINE_MESSAGE(DeleteServerCrashReportsRequest)
DEFINE_MESSAGE(DeleteServerCrashReportsResponse)
DEFINE_MESSAGE(ServerCrashReportsRequest)
DEFINE_MESSAGE(ServerCrashReportsResponse)
DEFINE_MESSAGE(ServerHealthRequest)
DEFINE_MESSAGE_WRITER(ServerHealthResponse)
DEFINE_MESSAGE_TEXT(ServerHealthResponse)
DEFINE_MESSAGE_OPERATIONS(ServerHealthResponse)

// These two read whatever they are given.
SimulateServerCrashRequest SimulateServerCrashRequest::fromArgs(const ArgList& args) {
    ArgReader reader(args);
    const int requestId = reader.nextInt32();
    // A sender may leave the thread type out; it then counts as 0, the thread that handles the
    // request.
    return SimulateServerCrashRequest(requestId, reader.hasNext() ? reader.nextInt8() : qint8(0));
}

ClearStorageCacheRequest ClearStorageCacheRequest::fromArgs(const ArgList& args) {
    // Only the id is read, and further elements are ignored.
    return ClearStorageCacheRequest(ArgReader(args).nextInt32());
}

ServerHealthResponse ServerHealthResponse::fromArgs(const ArgList& args) {
    // Checked before reading, so that a list of the wrong shape is logged with its contents and
    // gives a default response.
    if (!MessageLayout::hasAllElements<ServerHealthResponse>(args)) {
        readErrorLog(Q_FUNC_INFO) << "Wrong args:" << args.toLogString(ArgList::Secrets::Shown);
        return ServerHealthResponse();
    }
    ServerHealthResponse response;
    // The elements can be readable while the health record decoded from them is still null. Both
    // cases end in the message below, and a partly filled response never leaves this function.
    if (MessageLayout::read(args, &response) && !response.m_halcorServerHealth.isNull())
        return response;
    qCritical() << "Cannot create HalcorServerHealth from QByteArray";
    return ServerHealthResponse();
}

void ServerCrashReportsResponse::describe(ToStringHelper& text) const {
    // Only the number of reports goes into the text, not the reports themselves.
    text.append("error().toString()", error()).append("m_crashReports.size()", m_crashReports.size());
}

} // namespace client_server_protocol
