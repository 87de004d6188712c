#pragma once

#include <QtGlobal>

class Engine;
class UserSet;
class UsersToRoomsChart;

// Decides which users and rooms a user gets to know of.
class UsersToRoomsChartBuilder {
public:
    UsersToRoomsChartBuilder(qint64 userId, Engine* engine) : m_userId(userId), m_engine(engine) {}

    // What the user may see.
    UsersToRoomsChart buildMasterChart() const;
    UsersToRoomsChart build(bool isRestricted) const;

private:
    UserSet users(bool isRestricted) const;
    UserSet visibleUsers() const;

    qint64 m_userId;
    Engine* m_engine;
};
