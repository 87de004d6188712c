/*
 * Looks for an active administrator, creates one, or changes a password, all through the engine's
 * own interfaces. The two changing commands check the new password before they store anything, and
 * answer with a text that is empty on success.
 */
#include "AdministratorCommands.h"

#include "Engine.h"
#include "HalcorUserNameInputValidator.h"
#include "PasswordInputValidator.h"
#include "UserEngine.h"
#include "UserSessionSnapshot.h"
#include "UserSessionSnapshotEngine.h"
#include "UserSet.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {

// Empty when the password will do.
QString refusalOfPassword(const QString& password) {
    // The prefix tells the operator which input was refused, since createAdministrator checks the
    // user name as well.
    const InputValidationResult result =
        PasswordInputValidator(PasswordInputValidator::Full, nullptr).validate(password);
    return result.isValid() ? QString() : "Password: "_L1 + result.message();
}

} // namespace

// An administrator whose status is not Active doesn't count, so the answer can be no although such
// an account exists.
bool AdministratorCommands::hasAdministrator() const {
    const UserSet administrators = m_engine->userEngine()->allUsers().usersByAdminRole(true);
    return std::any_of(administrators.begin(), administrators.end(),
                       [](const User& user) { return user.status() == UserStatus::Active; });
}

QString AdministratorCommands::createAdministrator(const QString& userName, const QString& password) const {
    const InputValidationResult name = HalcorUserNameInputValidator(m_engine, nullptr).validate(userName);
    if (!name.isValid())
        return "User name: "_L1 + name.message();
    if (const QString refusal = refusalOfPassword(password); !refusal.isEmpty())
        return refusal;

    const User administrator = m_engine->userEngine()->createUser(userName, User::passwordHash(password),
                                                                  UserStatus::Active, true, UserProperties());
    // Valid input is not enough: the engine can still fail to create the user, which shows as a
    // null one.
    return administrator.isNull() ? u"Cannot create user"_s : QString();
}

QString AdministratorCommands::changePassword(const QString& userName, const QString& password) const {
    User user = m_engine->userEngine()->findUserByUserName(userName);
    if (user.isNull())
        return u"There is no user \"%1\""_s.arg(userName);
    if (const QString refusal = refusalOfPassword(password); !refusal.isEmpty())
        return refusal;

    // These setters change a local value; the engine gets the new hash only with updateUser.
    user.setPasswordHash(User::passwordHash(password));
    user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
    m_engine->userEngine()->updateUser(user);

    // Whoever knew the old password may still hold a session.
    UserSessionSnapshotEngine* snapshotEngine = m_engine->userSessionSnapshotEngine();
    // The complete list is taken and handed back without this user's entries, so the sessions of
    // everybody else must stay in it.
    QList<UserSessionSnapshot> snapshots = snapshotEngine->takeAllUserSessionSnapshots();
    snapshots.removeIf(
        [&](const UserSessionSnapshot& snapshot) { return snapshot.userId() == user.userId(); });
    snapshotEngine->syncUserSessionSnapshots(snapshots);
    return QString();
}
