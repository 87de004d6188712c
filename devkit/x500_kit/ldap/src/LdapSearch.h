/*
 * Describes a search for LdapClient::search() and the entries that come back. The enum numbers go
 * into the request unchanged, so they must stay those of the protocol.
 */
#pragma once

#include "LdapAttribute.h"

struct LdapSearchFilter {
    // Apart from None, each number is the tag under which the filter is sent.
    enum Type { None = -1, EqualityMatch = 3, Present = 7 };

    static LdapSearchFilter equalityMatch(const QString& attributeName, const LdapAttributeValue& value) {
        return {EqualityMatch, attributeName, value};
    }
    static LdapSearchFilter present(const QString& attributeName) { return {Present, attributeName}; }

    Type type = None;
    QString attributeName = {};
    // Used by EqualityMatch only. It needs an initial value because LdapAttributeValue has no
    // default constructor.
    LdapAttributeValue value = QByteArray();
};

struct LdapSearchConfig {
    enum Scope { BaseObject = 0, SingleLevel = 1, WholeSubtree = 2 };
    enum DerefAliases {
        NeverDerefAliases = 0,
        DerefInSearching = 1,
        DerefFindingBaseObj = 2,
        DerefAlways = 3
    };

    QString baseDn = {};
    Scope scope = WholeSubtree;
    DerefAliases derefAliases = DerefAlways;
    // Most entries that the directory is to return, and seconds that it may take; 0 is without limit.
    int sizeLimit = 0;
    int timeLimit = 0;
    // Asks for the names of the attributes without their values.
    bool isTypesOnly = false;
    LdapSearchFilter filter = {};
    QStringList attributeNames = {}; // all when empty
};

struct LdapSearchResultEntry {
    QString objectName = {};
    QList<LdapAttribute> attributes = {};
};
