#pragma once

#include "ClientFixture.h"
#include "ClientType.h"
#include "EngineFixture.h"
#include "HalcorServer.h"

class UserSession;

// A server that listens on a free port of this machine, over a new database.
class ServerFixture {
public:
    explicit ServerFixture(HalcorServerConfig config = {},
                           EngineFixture::Database database = EngineFixture::InMemory);

    HalcorServer* operator->() const { return m_server.get(); }
    HalcorServer* get() const { return m_server.get(); }
    // Over the same data.
    void restart();
    void stop() { m_server.reset(); }
    // Until clients have been asked to synchronise what has changed, which is collected for a moment.
    void settle() const;

    UserSession* addSession(qint64 userId, const ClientType& clientType = ClientType::LinuxDesktop,
                            const QString& clientDeviceToken = {});

    EngineFixture engine;

private:
    HalcorServerConfig m_config;
    std::unique_ptr<HalcorServer> m_server;
};
