#pragma once

#include "GreenTimer.h"
#include "LdapResults.h"

#include <QPointer>

class DirectoryServerOptions;
class DirectoryServerSession;
class Engine;
class EngineEvent;

// Keeps the server's users in step with the directory's: from time to time, and whenever the directory's
// settings change, it reads them all.
class DirectoryServerSynchronizer : public QObject {
    Q_OBJECT

public:
    DirectoryServerSynchronizer(Engine* engine, QObject* parent);

private:
    using UsersByName = QMap<QString, QList<LdapAttribute>>;

    void onEngineEvent(const EngineEvent& event);
    void sync();
    void dropAdminSession();
    void onAdminSessionStateChanged();
    void search();
    void onSearchEnded(const LdapSearchResults& results);
    static UsersByName usersByName(const DirectoryServerOptions& options,
                                   const QList<LdapSearchResultEntry>& entries);
    void copyUsers(const DirectoryServerOptions& options, const UsersByName& users);
    void suspendUsersOtherThan(const UsersByName& users);

    Engine* const m_engine;
    QPointer<DirectoryServerSession> m_adminSession;
    GreenTimer m_timer{this};
};
