#pragma once

#include "HalcorServerConfig.h"
#include "LogSeverity.h"

#include <QStringList>

// What the process was asked to do.
struct CommandLine {
    enum class Action { Serve, CreateAdministrator, ChangePassword, HasAdministrator, PrintText, Refuse };

    Action action = Action::Serve;
    QString storageDirectory = {};
    HalcorServerConfig serverConfig = {}; // the attachments' directory follows from the storage directory
    LogSeverity logLevel = LogSeverity::Info;
    int idleTimeoutInSec = 0;
    QString userName = {}; // of the one-shot commands
    QString text = {};     // the help or version text, or why the arguments are refused

    static CommandLine parse(const QStringList& arguments);
};
