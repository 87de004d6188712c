/*
 * Turns the program's arguments into a CommandLine value: an action, a server configuration and,
 * for the account commands, a user name. It prints nothing and ends nothing itself; a mistake
 * becomes the action Refuse with a reason as text. Syntax is checked first, then help and version
 * are answered, then come the values and last the choice of a command. Each refusal starts from a
 * fresh result, so no half-filled configuration gets out with it.
 */
#include "CommandLine.h"

#include "PasswordInputValidator.h"
#include "UserNameInputValidator.h"

#include <QCommandLineParser>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

namespace {

// 2'147'483 s are 2'147'483'000 ms, below the limit of 2'147'483'647; one second more would exceed
// it.
constexpr int MaxIdleTimeoutInSec = 2'147'483; // as milliseconds just within 32 bits

CommandLine refuse(const QString& reason) {
    CommandLine result;
    result.action = CommandLine::Action::Refuse;
    result.text = reason;
    return result;
}

// Accepts 0 up to and including the maximum. Text such as "12x", a negative number or one too
// large for an int gives false and leaves *seconds as it was.
bool readSeconds(const QCommandLineParser& parser, const QString& option, int maximum, int* seconds) {
    bool isNumber = false;
    const int value = parser.value(option).toInt(&isNumber);
    if (!isNumber || value < 0 || value > maximum)
        return false;
    *seconds = value;
    return true;
}

// Only the candidate is turned to lower case, so "info" is found but "Info" is not. *level changes
// only on a match.
bool readLogLevel(const QString& name, LogSeverity* level) {
    for (const LogSeverity candidate :
         {LogSeverity::Critical, LogSeverity::Warning, LogSeverity::Info, LogSeverity::Debug}) {
        if (candidate.name().toLower() != name)
            continue;
        *level = candidate;
        return true;
    }
    return false;
}

QString accountRequirements() {
    return UserNameInputValidator(nullptr).requirements() + u'\n' +
           PasswordInputValidator(PasswordInputValidator::Full, nullptr).requirements() + u'\n';
}

} // namespace

CommandLine CommandLine::parse(const QStringList& arguments) {
    const QString listen = u"listen"_s, storage = u"storage-directory"_s, certificate = u"ssl-certificate"_s,
                  privateKey = u"ssl-private-key"_s, keyPassword = u"ssl-private-key-password"_s,
                  webTimeout = u"web-api-session-timeout"_s, mobileTimeout = u"mobile-session-timeout"_s,
                  cloud = u"cloud"_s, idleTimeout = u"idle-timeout"_s,
                  createAdministrator = u"create-administrator"_s, changePassword = u"change-password"_s,
                  hasAdministrator = u"has-administrator"_s, logLevel = u"log-level"_s;
    const QString seconds = u"SECONDS"_s, file = u"FILE"_s, name = u"NAME"_s;

    // Used both as the default value and in the help text, so the two can't disagree.
    const QString defaultStorage =
        QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/halcor_server"_L1;

    QCommandLineParser parser;
    parser.setApplicationDescription(
        u"The server of a corporate messenger. It stays in the foreground, logs to "
        "standard error and ends cleanly on SIGTERM, SIGINT and SIGHUP."_s);
    const QCommandLineOption help({u"h"_s, u"help"_s}, u"Displays this help."_s);
    parser.addOption(help);
    const QCommandLineOption version = parser.addVersionOption();
    parser.addOptions({
        {listen, u"Address and port for all clients (0.0.0.0:7443)."_s, u"HOST:PORT"_s, u"0.0.0.0:7443"_s},
        {storage, u"Where the database and the attachments are kept (%1)."_s.arg(defaultStorage), u"DIR"_s,
         defaultStorage},
        {certificate, u"Certificate in PEM form; without one the server makes its own."_s, file},
        {privateKey, u"The certificate's private key in PEM form."_s, file},
        {keyPassword, u"Pass phrase of the private key."_s, u"PASSWORD"_s},
        {webTimeout, u"How long an unused web session lives (1800)."_s, seconds, u"1800"_s},
        {mobileTimeout, u"How long an unused phone session lives (604800)."_s, seconds, u"604800"_s},
        {logLevel, u"What is worth a line: debug, info, warning or critical (info)."_s, u"LEVEL"_s,
         u"info"_s},
        {cloud, u"Run under a control server."_s},
        {idleTimeout, u"With --cloud: end after so long without a client; 0 is never."_s, seconds, u"0"_s},
        {createAdministrator, u"Create an administrator with the password on standard input, and end."_s,
         name},
        {changePassword, u"Set a user's password to the one on standard input, and end."_s, name},
        {hasAdministrator, u"End with 0 when an active administrator exists, otherwise with 1."_s},
    });

    // parse() only reports errors, whereas process() would print them and end the program. That is
    // why help and version are handled by hand below.
    if (!parser.parse(arguments))
        return refuse(parser.errorText());
    if (!parser.positionalArguments().isEmpty())
        return refuse(u"Unexpected argument: "_s + parser.positionalArguments().constFirst());

    CommandLine result;
    // Answered before any value is checked, so --help works even next to a bad --listen. An
    // unknown option has been refused by then. With both options given, help wins.
    if (parser.isSet(help) || parser.isSet(version)) {
        result.action = Action::PrintText;
        result.text = parser.isSet(help) ? parser.helpText() + u'\n' + accountRequirements()
                                         : QCoreApplication::applicationName() + u' ' +
                                               QCoreApplication::applicationVersion() + u'\n';
        return result;
    }

    // value() gives the declared default for an option that was not given, so defaults pass
    // through the same checks as what the user typed.
    result.storageDirectory = parser.value(storage);
    if (!readLogLevel(parser.value(logLevel), &result.logLevel))
        return refuse(u"--log-level takes debug, info, warning or critical"_s);
    HalcorServerConfig& config = result.serverConfig;
    config.listenHostPort = HostPort::fromHostPortString(parser.value(listen));
    if (config.listenHostPort.isNull())
        return refuse(u"--listen takes HOST:PORT"_s);
    // Unequal means that exactly one of the two was given. Both or neither may go on.
    if (parser.isSet(certificate) != parser.isSet(privateKey))
        return refuse(u"--ssl-certificate and --ssl-private-key go together"_s);
    if (parser.isSet(certificate))
        config.sslArgs =
            SslArgs(parser.value(certificate), parser.value(privateKey), parser.value(keyPassword));
    config.isCloudModeEnabled = parser.isSet(cloud);
    // INT_MAX sets no bound of its own, as toInt already refuses what is larger. The idle time-out
    // has the tighter maximum because it has to fit into 32 bits as milliseconds.
    if (!readSeconds(parser, webTimeout, INT_MAX, &config.webApiSessionTimeoutInSec) ||
        !readSeconds(parser, mobileTimeout, INT_MAX, &config.mobileSessionTimeoutInSec) ||
        !readSeconds(parser, idleTimeout, MaxIdleTimeoutInSec, &result.idleTimeoutInSec))
        return refuse(u"A time-out is a number of seconds"_s);
    // Asks whether the option was given and not for its value, so --idle-timeout 0 is refused
    // without --cloud as well.
    if (parser.isSet(idleTimeout) && !config.isCloudModeEnabled)
        return refuse(u"--idle-timeout needs --cloud"_s);

    // Each isSet counts as 0 or 1: two commands add up to 2 and are refused. With none, the action
    // keeps its initial value.
    if (parser.isSet(createAdministrator) + parser.isSet(changePassword) + parser.isSet(hasAdministrator) > 1)
        return refuse(u"One command at a time"_s);
    if (parser.isSet(hasAdministrator))
        result.action = Action::HasAdministrator;
    if (parser.isSet(createAdministrator)) {
        // The option's value is the user name. The password is not taken from the arguments but,
        // as the help says, from standard input.
        result.action = Action::CreateAdministrator;
        result.userName = parser.value(createAdministrator);
    }
    if (parser.isSet(changePassword)) {
        result.action = Action::ChangePassword;
        result.userName = parser.value(changePassword);
    }
    return result;
}
