#pragma once

#include "GreenTimer.h"
#include "LdapResults.h"

#include <QPointer>

class DirectoryServerSession;
class Engine;
class EngineEvent;

namespace halcor_server_core_impl {

class DirectoryServerUserCopier;

// Keeps the server's users in step with the directory's: from time to time, and whenever the directory's
// settings change, it reads them all.
class DirectoryServerSynchronizer : public QObject {
    Q_OBJECT

public:
    DirectoryServerSynchronizer(Engine* engine, QObject* parent);

private:
    void onEngineEvent(const EngineEvent& event);
    void sync();
    void dropAdminSession();
    void search();
    void onSearchEnded(const LdapSearchResults& results, qint64 searchStartUtcMillis);

    Engine* const m_engine;
    QPointer<DirectoryServerSession> m_adminSession;
    QPointer<DirectoryServerUserCopier> m_userCopier;
    GreenTimer m_timer{this};
};

} // namespace halcor_server_core_impl
