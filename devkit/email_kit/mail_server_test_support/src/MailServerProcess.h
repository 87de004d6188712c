#pragma once

#include "ServiceProcess.h"

#include <QJsonObject>

// A real mail server on a free port of this machine. Everybody with the password "password" may send; mail
// for "nobody" is refused, and mail for "slow" waits for ever.
class MailServerProcess {
public:
    quint16 port() const { return m_process.port(); }
    // The next mail that arrives: from, to, recipients, subject and body.
    QJsonObject waitForMail();

private:
    ServiceProcess m_process{QStringLiteral(":/mail_server_test_support/mail_server.py")};
};
