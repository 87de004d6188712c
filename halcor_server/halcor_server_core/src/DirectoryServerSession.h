#pragma once

#include "LdapClient.h"

class DirectoryServerOptions;

// A connection to the organisation's directory server that logs itself in there.
class DirectoryServerSession : public QObject {
    Q_OBJECT

public:
    DirectoryServerSession(const DirectoryServerOptions& options, const QString& dn, const QString& password,
                           QObject* parent);

    LdapClient* client() const { return m_client; }
    // Ends the session. It emits nothing from now on, and may be dropped by whoever handles its signal.
    void drop();

Q_SIGNALS:
    void bound();
    void refused();
    void lost();

private:
    void onClientStateChanged();

    const QString m_dn;
    const QString m_password;
    LdapClient* const m_client;
};
