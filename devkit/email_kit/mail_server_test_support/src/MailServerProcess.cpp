#include "MailServerProcess.h"

#include <QJsonDocument>

QJsonObject MailServerProcess::waitForMail() {
    return QJsonDocument::fromJson(m_process.waitForLine()).object();
}
