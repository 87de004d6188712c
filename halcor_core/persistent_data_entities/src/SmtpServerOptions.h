#pragma once

#include "SettingsRecord.h"

// The mail server that sends the server's e-mail, and the sender written into it.
class SmtpServerOptions {
    SETTINGS_RECORD(SmtpServerOptions, (smtpServerHost, wire::String), (smtpServerPort, wire::UInt16),
                    (userName, wire::String), (password, wire::ShownBySize<wire::String>),
                    (senderEmail, wire::String), (senderDisplayName, wire::String),
                    (useSmtpsProtocol, wire::Bool), (isUnencryptedSmtpConnectionAllowed, wire::Bool))

public:
    static const SmtpServerOptions& defaultValue();

    // Whether everything needed to send an e-mail is filled in and well-formed.
    bool isValidForEmailing() const;
};
