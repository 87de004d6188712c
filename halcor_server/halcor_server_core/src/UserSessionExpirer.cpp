/*
 * Ends a session through a single-shot timer that each access by the client starts anew.
 */
#include "UserSessionExpirer.h"

#include "GreenTimer.h"
#include "HalcorServer.h"
#include "UserSession.h"
#include "UserSessionUtil.h"

#include <QDateTime>
#include <QDebug>

UserSessionExpirer::UserSessionExpirer(UserSession* userSession)
    : QObject(userSession),
      m_userSession(userSession),
      m_lastAccessedByClientUtcMillis(QDateTime::currentMSecsSinceEpoch()) {
    const qint64 timeout = UserSessionUtil::userSessionExpireTimeoutInMillis(userSession->clientType(),
                                                                             userSession->server()->config());
    // Without a timeout m_timer stays null, and an access then only records its time.
    if (timeout == -1)
        return;
    m_timer = new GreenTimer(this);
    connect(m_timer, &GreenTimer::timeout, this, &UserSessionExpirer::onExpireTimeout);
    m_timer->setSingleShot(true);
    m_timer->start(timeout);
}

void UserSessionExpirer::onUserSessionAccessedByClient() {
    m_lastAccessedByClientUtcMillis = QDateTime::currentMSecsSinceEpoch();
    // Starts the full interval again. restoreLastAccess() leaves the timer alone, so a restored
    // session has the whole timeout before it.
    if (m_timer)
        m_timer->start();
}

void UserSessionExpirer::onExpireTimeout() {
    qDebug() << "The" << qPrintable(m_userSession->clientType().name())
             << "client UserSession will be deleted because it has expired by timeout.";
    // Deferred, because the timer that is just firing belongs to the session's object tree.
    m_userSession->deleteLater();
}
