#pragma once

#include <QObject>

class HalcorServer;
class UserIntercomSummary;
class UserSession;

// Puts together what the sessions of a user do on the intercom, and tells everybody who
// shares a room with the user when that changes.
class IntercomSummaryManager : public QObject {
    Q_OBJECT

public:
    explicit IntercomSummaryManager(HalcorServer* server);

    UserIntercomSummary userIntercomSummaryByUserId(qint64 userId) const;

private:
    void onUserSessionIsAboutToBeDestroyed(UserSession* userSession);
    void onUserSessionUserIntercomSummaryChanged(UserSession* userSession);

    HalcorServer* const m_server;
};
