#pragma once

#include "DirectoryServerOptions.h"
#include "NetworkId.h"
#include "handshake_login_logout/LoginResponseStatus.h"

#include <QObject>
#include <QPointer>
#include <QTimer>

class DirectoryServerSession;
class Engine;
class EngineEvent;
class LdapSearchResults;
struct LdapSearchResultEntry;

namespace network_message_processor_impl {

class TurnQueue;

// Looks for somebody's entry in the directory, as its administrator. Its owner may go on to ask the directory
// after that: the search keeps its turn, and watches over the time, until it is deleted.
class DirectoryUserSearch : public QObject {
    Q_OBJECT

public:
    // The time for an answer counts from here.
    DirectoryUserSearch(const QString& userName, Engine* engine, QObject* parent);

    const DirectoryServerOptions& options() const { return m_options; }

    // The owner keeps its request in memory meanwhile.
    void startInTurn(TurnQueue* queue, NetworkId clientNetwork, qsizetype requestSize);

Q_SIGNALS:
    // failed() may still follow, when the time is over or the directory's settings change.
    void found(const LdapSearchResultEntry& entry);
    // For certain: a directory that keeps its people from the administrator only fails to find them.
    void nobodyFound();
    void failed(const LoginResponseStatus& status);

private:
    void start();
    void search();
    void onSearchEnded(const LdapSearchResults& results);
    void onEngineEvent(const EngineEvent& event);
    void dropSession();
    void fail(const LoginResponseStatus& status);

    const QString m_userName;
    const DirectoryServerOptions m_options;
    QPointer<DirectoryServerSession> m_session;
    QTimer m_timer;
    bool m_hasEnded = false;
};

} // namespace network_message_processor_impl
