#pragma once

#include "DirectoryServerOptions.h"
#include "LdapAttribute.h"

class Engine;
class User;
class UserProperties;

// Copies one user from the directory.
class DirectoryServerUserSynchronizerUtil {
public:
    // The name is in lower case.
    DirectoryServerUserSynchronizerUtil(Engine* engine, const DirectoryServerOptions& options,
                                        const QString& userName, const QString& passwordHash,
                                        const QList<LdapAttribute>& attributes)
        : m_engine(engine),
          m_options(options),
          m_userName(userName),
          m_passwordHash(passwordHash),
          m_attributes(attributes) {}

    // False when the server can't have a user of that name.
    bool sync();

    // The name that the entry gives its user here; empty when it gives none.
    static QString userName(const DirectoryServerOptions& options, const QList<LdapAttribute>& attributes);
    // What a search must ask for.
    static QStringList directoryAttributeNamesToSynchronize(const DirectoryServerOptions& options);

private:
    void createOrUpdateUser();
    void createOrUpdateUserAvatar();
    UserProperties fetchUserProperties(const User& user) const;

    Engine* const m_engine;
    const DirectoryServerOptions m_options;
    const QString m_userName;
    const QString m_passwordHash;
    const QList<LdapAttribute> m_attributes;
};
