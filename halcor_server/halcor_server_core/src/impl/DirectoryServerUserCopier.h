#pragma once

#include "DirectoryServerOptions.h"
#include "LdapSearch.h"

#include <QMap>
#include <QTimer>

class Engine;

namespace halcor_server_core_impl {

// Brings the stored users in line with what the directory has found, a few at a time, so that nobody waits
// for the thousands of a large organisation. Deletes itself when it is done.
class DirectoryServerUserCopier : public QObject {
    Q_OBJECT

public:
    // Without all entries nobody is missing from them.
    DirectoryServerUserCopier(Engine* engine, const QList<LdapSearchResultEntry>& entries, bool areAllEntries,
                              qint64 searchStartUtcMillis, QObject* parent);

private:
    using UsersByName = QMap<QString, QList<LdapAttribute>>;

    static UsersByName usersByName(const DirectoryServerOptions& options,
                                   const QList<LdapSearchResultEntry>& entries);
    void copyNextUsers();
    void copyUser(const QString& userName, const QList<LdapAttribute>& attributes);
    void suspendOtherUsers();

    Engine* const m_engine;
    const DirectoryServerOptions m_options;
    const UsersByName m_users;
    const bool m_areAllEntries;
    const qint64 m_searchStartUtcMillis;
    UsersByName::const_iterator m_nextUser = m_users.cbegin();
    QTimer m_timer;
};

} // namespace halcor_server_core_impl
