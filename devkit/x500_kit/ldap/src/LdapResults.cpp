/*
 * Follows one request from sending to its end. Each result listens to its client: a response with
 * its message number goes to handle(), which says whether it was the last one, and a lost
 * connection makes a pending result Failed. The client is also the QObject parent.
 */
#include "LdapResults.h"

#include "LdapClient.h"
#include "LdapResponse.h"

using ldap_impl::LdapResponse;

LdapOperationResult::LdapOperationResult(LdapClient* client, qint32 messageId)
    : QObject(client), m_client(client), m_messageId(messageId) {
    QObject::connect(client, &LdapClient::stateChanged, this, &LdapOperationResult::onClientStateChanged);
    QObject::connect(client, &LdapClient::responseReceived, this, &LdapOperationResult::onResponseReceived);
}

bool LdapOperationResult::handle(const LdapResponse& response) {
    switch (response.type) {
    case LdapResponse::ModifyResponse:
    case LdapResponse::AddResponse:
    case LdapResponse::DelResponse:
    case LdapResponse::ModifyDNResponse:
    case LdapResponse::CompareResponse:
        return true;
    default:
        return false;
    }
}

void LdapOperationResult::onClientStateChanged() {
    const LdapClient::State state = m_client->state();
    if (m_state == Pending && state != LdapClient::Connected && state != LdapClient::Bound)
        setState(Failed);
}

void LdapOperationResult::onResponseReceived(const LdapResponse& response) {
    // The number is compared first because handle() of a search stores entries, and those of other
    // searches must not get in.
    if (response.messageId != m_messageId || !handle(response))
        return;
    // Set before the state, since listeners of stateChanged() read it.
    m_result = response.result;
    setState(Done);
}

void LdapOperationResult::setState(State state) {
    if (std::exchange(m_state, state) != state)
        Q_EMIT stateChanged();
}

bool LdapSearchResults::handle(const LdapResponse& response) {
    // Two entries and the final message call this three times; the first two return false and
    // leave the search Pending.
    if (response.type == LdapResponse::SearchResultEntry)
        m_entries.append(response.entry);
    return response.type == LdapResponse::SearchResultDone;
}
