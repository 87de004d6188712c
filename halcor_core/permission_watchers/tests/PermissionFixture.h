/*
 * Gives the permission tests an engine whose users, rooms and memberships can be altered in one
 * line, and a table that turns watcher answers into text. The change functions read a copy, let
 * the caller edit it and store it through the engine, so watchers can react as they would to a
 * real update. PermissionTable is filled in a test's data function and compared in the test
 * function of the same name.
 */
#pragma once

#include "EngineFixture.h"
#include "GlobalPermissions.h"
#include "PermissionWatcher.h"
#include "Room.h"
#include "RoomEngine.h"
#include "ServerPropertyEngine.h"
#include "UserEngine.h"
#include "UserToRoomRelationEngine.h"

#include <QTest>

// An engine with short ways to change what permissions depend on.
class PermissionFixture : public EngineFixture {
public:
    // The callable has to take its argument by reference; a lambda taking User by value would edit
    // a copy and the update would store the old state.
    void changeUser(qint64 userId, auto change) {
        User user = get()->userEngine()->findUserByUserId(userId);
        change(user);
        get()->userEngine()->updateUser(user);
    }

    void changeUserProperties(qint64 userId, auto change) {
        changeUser(userId, [&](User& user) {
            UserProperties properties = user.properties();
            change(properties);
            user.setProperties(properties);
        });
    }

    void changeRoom(qint64 roomId, auto change) {
        Room room = get()->roomEngine()->findRoomByRoomId(roomId);
        RoomProperties properties = room.properties();
        change(properties);
        // properties is a copy, so without this call the edit would never reach the room.
        room.setProperties(properties);
        get()->roomEngine()->updateRoom(room);
    }

    // The user must already be a member of the room, since this edits an existing relation and
    // does not create one.
    void changeMembership(qint64 userId, qint64 roomId, auto change) {
        UserToRoomRelationEngine* engine = get()->userToRoomRelationEngine();
        UserToRoomRelation relation = engine->findUserToRoomRelationByUserIdAndRoomId(userId, roomId);
        UserToRoomRelationProperties properties = relation.properties();
        change(properties);
        relation.setProperties(properties);
        engine->updateUserToRoomRelation(relation);
    }

    void setStatus(qint64 userId, const UserStatus& status) {
        changeUser(userId, [&](User& user) { user.setStatus(status); });
    }

    void setModerator(qint64 userId, qint64 roomId, bool on = true) {
        changeMembership(userId, roomId, [on](auto& properties) { properties.setModerator(on); });
    }

    // For one member of a public room.
    void deny(qint64 userId, qint64 roomId, std::initializer_list<RoomPermission::Value> denied) {
        // Starts from a new set and replaces the member's earlier personal permissions. Two calls
        // do not add up: after denying A and then B, only B is denied, so pass them together.
        changeMembership(userId, roomId, [&](auto& properties) {
            RoomPermissions permissions;
            for (const auto permission : denied)
                permissions.setState(permission, PermissionState::Denied);
            properties.setPersonalRoomPermissions(permissions);
        });
    }

    // Works on the user's global permissions and likewise replaces the whole personal set.
    void deny(qint64 userId, std::initializer_list<GlobalPermission::Value> denied) {
        changeUserProperties(userId, [&](auto& properties) {
            GlobalPermissions permissions;
            for (const auto permission : denied)
                permissions.setState(permission, PermissionState::Denied);
            properties.setPersonalGlobalPermissions(permissions);
        });
    }
};

// A table of questions with their answers: "granted", "denied" or "denied: " and the reason.
class PermissionTable {
public:
    // Qt Test wants the columns before the first row, and only inside a data function. The names
    // must match those fetched in compare().
    PermissionTable() {
        QTest::addColumn<QString>("answer");
        QTest::addColumn<QString>("expected");
    }

    // Stores plain text and keeps no reference to the watcher, which can therefore be a temporary,
    // and the engine may be gone by the time the rows are compared.
    void row(const char* name, const PermissionWatcher& watcher, const char* expected) {
        const Permission& permission = watcher.permission();
        QString answer = QString::fromLatin1(permission.isGranted() ? "granted" : "denied");
        // Applies to granted answers too: a grant that carried a reason would read "granted: ..."
        // and fail against "granted".
        if (!permission.denialReason().isEmpty())
            answer += QStringLiteral(": ") + permission.denialReason();
        QTest::newRow(name) << answer << QString::fromLatin1(expected);
    }

    // Static because the table object is local to the data function and no longer exists when the
    // rows run.
    static void compare() {
        QFETCH(QString, answer);
        QFETCH(QString, expected);
        QCOMPARE(answer, expected);
    }
};
