#pragma once

#include "LdapResult.h"
#include "LdapSearch.h"

#include <QObject>

class LdapClient;

namespace ldap_impl {
struct LdapResponse;
}

// What becomes of one request. It is Failed when the client lost the directory before the answer came.
class LdapOperationResult : public QObject {
    Q_OBJECT

public:
    enum State { Pending = 0, Done = 1, Failed = 2 };

    LdapOperationResult(LdapClient* client, qint32 messageId);

    LdapClient* client() const { return m_client; }
    State state() const { return m_state; }
    // Null until it is Done.
    const LdapResult& result() const { return m_result; }

Q_SIGNALS:
    void stateChanged();

protected:
    // True for the answer that ends the operation.
    virtual bool handle(const ldap_impl::LdapResponse& response);

private:
    void onClientStateChanged();
    void onResponseReceived(const ldap_impl::LdapResponse& response);
    void setState(State state);

    LdapClient* const m_client;
    const qint32 m_messageId;
    State m_state = Pending;
    LdapResult m_result;
};

// A search is Done with whatever entries came; its result tells whether they are all.
class LdapSearchResults : public LdapOperationResult {
    Q_OBJECT

public:
    using LdapOperationResult::LdapOperationResult;

    const QList<LdapSearchResultEntry>& entries() const { return m_entries; }

protected:
    bool handle(const ldap_impl::LdapResponse& response) override;

private:
    QList<LdapSearchResultEntry> m_entries;
};
