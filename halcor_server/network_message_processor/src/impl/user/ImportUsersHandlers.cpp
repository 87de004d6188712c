/*
 * Creates many users from one request and adds them to their rooms. handle() runs the import as
 * one batch with the engine's signals blocked, and afterwards notifies clients and the UDP
 * processor itself. For each entry, importUser() settles the name, creates the user and then has
 * addMember() make one relation per room. A faulty entry or room is logged and skipped while the
 * rest goes on, and the answer does not tell of it.
 */
#include "ConnectionSelector.h"
#include "DataSyncRequiredEvent.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "RandomUtil.h"
#include "RequestHandlerFactory.h"
#include "Room.h"
#include "RoomEngine.h"
#include "UdpDatagramProcessor.h"
#include "UserEngine.h"
#include "UserSet.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"
#include "user/import_users/ImportUsersRequest.h"

#include <QSignalBlocker>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class ImportUsersRequestHandler : public Handler<ImportUsersRequest, ImportUsersResponse> {
    Response handle() override {
        // Taken before the import, so that the event in the end goes to the users who were there
        // already and not to the new ones.
        const FlatSet<qint64> presentUserIds = engine()->userEngine()->allUsers().userIds();
        {
            // One event in the end replaces those of every single change.
            const QSignalBlocker blocker(engine());
            // The next import skips whoever is there, even without all their rooms.
            engine()->storeTogether([this] {
                for (const UserToImport& user : m_request.usersToImport())
                    importUser(user);
            });
        }
        // The total is needed only when some texts were held back: 25 errors give 20 texts and
        // then this line.
        if (m_errorCount > MaxLoggedErrors)
            qCritical() << "Errors in all:" << m_errorCount;
        ConnectionSelector(server())
            .connectionsByUserIds(presentUserIds)
            .sendToAll(DataSyncRequiredEvent(false));
        // Called directly, because the engine's signals were blocked during the import. It gets
        // all relations, not just the new ones.
        server()->udpDatagramProcessor()->onUserToRoomRelationsChanged(
            engine()->userToRoomRelationEngine()->allUserToRoomRelations());
        return answer();
    }

    void importUser(const UserToImport& user) {
        // Names are looked up and stored in lower case without blanks around them, so " Anna "
        // counts as "anna".
        const QString userName = user.userName().toLower().trimmed();
        if (userName.isEmpty()) {
            logError(u"The userName required"_s);
            return;
        }
        UserEngine* userEngine = engine()->userEngine();
        if (!userEngine->findUserByUserName(userName).isNull()) {
            logError(u"The user \"%1\" already exists. Ignored."_s.arg(userName));
            return;
        }
        const User newUser = userEngine->createUser(userName, passwordHash(user), user.userStatus(),
                                                    user.isAdmin(), user.userProperties());
        if (newUser.isNull()) {
            logError(u"Cannot create user"_s);
            return;
        }
        for (const qint64 roomId : user.moderatedRoomIds())
            addMember(newUser.userId(), roomId, true);
        // A room in both lists is added once, with the moderator's role: rooms 1, 2, 3 with 2
        // moderated make a moderator in 2 and a plain member in 1 and 3.
        for (const qint64 roomId : user.roomIds().subtracted(user.moderatedRoomIds()))
            addMember(newUser.userId(), roomId, false);
    }

    // Nobody learns the password of a user who comes without one.
    static QString passwordHash(const UserToImport& user) {
        // A password of blanks alone counts as none. Then 16 random bytes give 32 hex digits, of
        // which only the hash leaves this method.
        const QString password = user.password().trimmed();
        return User::passwordHash(
            password.isEmpty() ? QString::fromLatin1(RandomUtil::randomByteArray(16).toHex()) : password);
    }

    void addMember(qint64 newUserId, qint64 roomId, bool isModerator) {
        const Room room = engine()->roomEngine()->findRoomByRoomId(roomId);
        if (room.isNull()) {
            logError(u"No such Room: %1"_s.arg(roomId));
            return;
        }
        // Only public rooms take a moderator here. Plain members may join a room of any type.
        if (isModerator && room.roomType() != RoomType::Public) {
            logError(u"Public room expected"_s);
            return;
        }
        UserToRoomRelationProperties properties;
        properties.setModerator(isModerator);
        engine()->userToRoomRelationEngine()->createUserToRoomRelation(
            UserToRoomRelation(newUserId, roomId, properties));
    }

    // A small message can hold a million users without a name.
    void logError(const QString& text) {
        // Counts first and compares then, so the 20th error is still logged and the 21st is not.
        // The count goes on for the total in handle().
        if (++m_errorCount <= MaxLoggedErrors)
            qCritical().noquote() << text;
    }

    static constexpr int MaxLoggedErrors = 20;
    int m_errorCount = 0;
};

} // namespace

HandlerTable importUsersHandlers() {
    return handlerTable<ImportUsersRequestHandler>();
}

} // namespace network_message_processor_impl
