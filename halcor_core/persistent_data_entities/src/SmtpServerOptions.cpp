/*
 * Supplies the default mail settings and judges whether a record is complete enough to send
 * e-mail, by passing its fields through the input validators.
 */
#include "SmtpServerOptions.h"

#include "EmailAddressInputValidator.h"
#include "HostNameInputValidator.h"
#include "PasswordInputValidator.h"
#include "PortNumberInputValidator.h"
#include "UserNameInputValidator.h"

DEFINE_SETTINGS_RECORD(SmtpServerOptions)

const SmtpServerOptions& SmtpServerOptions::defaultValue() {
    // Made with the field constructor, so this record is not null although its texts are empty.
    static const SmtpServerOptions options({}, 587, {}, {}, {}, {}, false, false);
    return options;
}

// The chain stops at the first field that fails. The port is checked as text, so 587 is passed as
// "587". The display name and the two protocol switches do not affect the answer.
bool SmtpServerOptions::isValidForEmailing() const {
    // The password belongs to another system, so only its length can be judged.
    return HostNameInputValidator(nullptr).validate(m_smtpServerHost).isValid() &&
           PortNumberInputValidator(nullptr).validate(QString::number(m_smtpServerPort)).isValid() &&
           UserNameInputValidator(nullptr).validate(m_userName).isValid() &&
           PasswordInputValidator(PasswordInputValidator::LengthOnly, nullptr)
               .validate(m_password)
               .isValid() &&
           EmailAddressInputValidator(nullptr).validate(m_senderEmail).isValid();
}
