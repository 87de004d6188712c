/*
 * Keeps the printable ASCII characters of the input in lower case, after the base has checked the
 * length. A name is valid when nothing was dropped.
 */
#include "UserNameInputValidator.h"

#include "PrintableAscii.h"
#include "ValidatorTexts.h"

InputValidationResult UserNameInputValidator::validate(const QString& input) const {
    const InputValidationResult lengthResult = AbstractInputValidator::validate(input);
    if (!lengthResult.isValid())
        return lengthResult;

    QString userName;
    for (const QChar character : input) {
        if (isPrintableAscii(character))
            userName += character.toLower();
    }
    // Lower-casing ASCII keeps the length, so a shorter copy means a dropped character: "Añe"
    // becomes "ae" and is invalid.
    const bool isUserName = userName.size() == input.size();
    return createResult(userName, isUserName ? QString() : ValidatorTexts::asciiOnly.text());
}

QString UserNameInputValidator::requirements() const {
    return ValidatorTexts::userNameRequirement.text().arg(minimumLength()).arg(maximumLength());
}
