#pragma once

#include <QString>

class Engine;

// What an operator does to the accounts from the command line, while no server runs.
// The commands that change something give the reason why they could not, or an empty text.
class AdministratorCommands {
public:
    explicit AdministratorCommands(Engine* engine) : m_engine(engine) {}

    bool hasAdministrator() const;
    QString createAdministrator(const QString& userName, const QString& password) const;
    // Also ends the user's stored sessions.
    QString changePassword(const QString& userName, const QString& password) const;

private:
    Engine* m_engine;
};
