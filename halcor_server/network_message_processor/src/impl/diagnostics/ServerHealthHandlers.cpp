/*
 * Reports the state of the running server and clears its storage cache on request. The health
 * figures come from a probe owned by the server, which may need time to gather them, so that
 * answer is given either at once or when the probe signals that it is ready.
 */
#include "Engine.h"
#include "HalcorServer.h"
#include "HalcorServerHealthProbe.h"
#include "ProtocolVersion.h"
#include "RamInfo.h"
#include "RequestHandlerFactory.h"
#include "TcpConnectionPool.h"
#include "UserSessionPool.h"
#include "diagnostics/ClearStorageCacheRequest.h"
#include "diagnostics/ClearStorageCacheResponse.h"
#include "diagnostics/server_health/ServerHealthRequest.h"
#include "diagnostics/server_health/ServerHealthResponse.h"

#include <QCoreApplication>
#include <QDateTime>

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class ServerHealthRequestHandler : public AsynchronousHandler<ServerHealthRequest, ServerHealthResponse> {
    void start() override {
        HalcorServerHealthProbe* probe = server()->healthProbe();
        // True means that the figures can be read right away. Otherwise the answer waits for
        // ready(), and having this handler as the context object ends the connection if the
        // handler is destroyed first.
        if (probe->prepare())
            return answerFrom(probe);
        connect(probe, &HalcorServerHealthProbe::ready, this, guarded([this, probe] { answerFrom(probe); }));
    }

    void answerFrom(HalcorServerHealthProbe* probe) {
        // The uptime is the difference of two wall clock times in milliseconds: a start at
        // 1,000,000 and a present time of 1,060,000 give 60,000, which is one minute. Setting the
        // system clock shifts it.
        finalize(answer(probe->serverHealth(), QCoreApplication::applicationVersion(), ProtocolVersion,
                        ProtocolVersion, QDateTime::currentMSecsSinceEpoch() - server()->startUtcMillis(),
                        int(server()->tcpConnectionPool()->connectionCount()),
                        server()->userSessionPool()->userSessionCount()));
    }
};

class ClearStorageCacheRequestHandler : public Handler<ClearStorageCacheRequest, ClearStorageCacheResponse> {
    Response handle() override {
        // Has to be read before the cache is cleared. The client gets both readings and can work
        // out the difference: 900 before and 700 after mean 200 less in use.
        const qint64 ramUseBefore = RamInfo::fetch().ramUsedByCurrentProcess();
        server()->config().freeForGood([this] { engine()->clearStorageCache(); });
        return answer(ramUseBefore, RamInfo::fetch().ramUsedByCurrentProcess());
    }
};

} // namespace

HandlerTable serverHealthHandlers() {
    return handlerTable<ServerHealthRequestHandler, ClearStorageCacheRequestHandler>();
}

} // namespace network_message_processor_impl
