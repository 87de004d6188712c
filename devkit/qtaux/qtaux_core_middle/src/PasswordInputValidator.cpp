/*
 * Checks the length, then the characters, then rates the strength; the first failed check decides
 * the result. LengthOnly stops after the length, so its valid results carry no message.
 */
#include "PasswordInputValidator.h"

#include "PasswordValidationMath.h"
#include "PrintableAscii.h"
#include "ValidatorTexts.h"

#include <algorithm>

using namespace Qt::StringLiterals;

InputValidationResult PasswordInputValidator::validate(const QString& password) const {
    const InputValidationResult lengthResult = AbstractInputValidator::validate(password);
    if (m_mode == LengthOnly || !lengthResult.isValid())
        return lengthResult;
    if (!std::all_of(password.cbegin(), password.cend(), isPrintableAscii))
        return createResult(password, ValidatorTexts::invalidPasswordCharacter.text());

    const PasswordStrength strength = PasswordValidationMath::passwordStrength(password);
    // Built directly, because createResult() would take the strength message for an error and mark
    // the password as invalid.
    return InputValidationResult(true, password,
                                 ValidatorTexts::strength.text() + ": "_L1 + strength.displayName(),
                                 strength.colorName());
}

QString PasswordInputValidator::requirements() const {
    return ValidatorTexts::passwordRequirement.text().arg(minimumLength()).arg(maximumLength());
}
