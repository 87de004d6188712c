#pragma once

#include "LdapResult.h"
#include "LdapSearch.h"

#include <optional>

namespace ldap_impl {

// A message from the directory. Entries have no result, everything else has no entry.
struct LdapResponse {
    enum Type {
        BindResponse = 1,
        SearchResultEntry = 4,
        SearchResultDone = 5,
        ModifyResponse = 7,
        AddResponse = 9,
        DelResponse = 11,
        ModifyDNResponse = 13,
        CompareResponse = 15,
    };

    Type type;
    qint32 messageId;
    LdapResult result = {};
    LdapSearchResultEntry entry = {};

    // Reads what an envelope holds. Nothing for messages that the client doesn't know, referrals of a search
    // among them, and for those that can't be read.
    static std::optional<LdapResponse> fromByteArray(const QByteArray& content);
};

} // namespace ldap_impl
