/*
 * Declares the user engine: lookups and changes that reach the storage directly, and a private
 * chain of steps that deletes marked users bit by bit. The chain shares m_dueUserIds, which is
 * filled by timers and emptied from the front.
 */
#pragma once

#include "EmailAddressIndex.h"
#include "SubEngine.h"
#include "UserEngine.h"

namespace engine_impl {

class UserEngineImpl : public SubEngine<UserEngine> {
public:
    UserEngineImpl(Storage* storage, EngineImpl* engine);

    qint64 nextUserId() override;
    void createUser(const User& user) override;
    User createUser(const QString& userName, const QString& passwordHash, const UserStatus& status,
                    bool isAdmin, const UserProperties& properties) override;
    // Also the way to have a user deleted gradually: on the server, storing him with the status
    // DeletionInProgress starts it. deleteUserByUserId does everything in one go instead.
    void updateUser(const User& user) override;
    void deleteUserByUserId(qint64 userId) override;

    UserSet allUsers() const override;
    User findUserByUserId(qint64 userId) const override;
    User findUserByUserName(const QString& userName) const override;
    User findUserByEmailAddress(const QString& emailAddress) const override;
    UserSet usersByUserIds(const FlatSet<qint64>& userIds) const override;
    UserSet usersByRoomId(qint64 roomId) const override;
    FlatSet<qint64> userIdsByRoomId(qint64 roomId) const override;
    FlatSet<qint64> usersToNotifyAboutUserEvent(qint64 userId) const override;

private:
    void deleteIfMarked(const User& user);
    void deleteLater(qint64 userId, std::chrono::milliseconds delay);
    void deleteDueUsersInTurns();
    void deleteUserMarkedForDeletion(qint64 userId);
    void deleteTextMessages(qint64 userId, const FlatSet<qint64>& textMessageIds);
    void deleteUserWithContent(qint64 userId, const FlatSet<qint64>& attachmentIds);
    void deleteUserSessionSnapshots(qint64 userId);

    QList<qint64> m_dueUserIds; // whose deletion doesn't have to wait any more
    // Mutable because the const lookup by email address uses it.
    mutable EmailAddressIndex m_emailAddressIndex;
};

} // namespace engine_impl
