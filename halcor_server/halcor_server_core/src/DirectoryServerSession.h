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
    // Nothing is heard of it any more, also when it has just called.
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
