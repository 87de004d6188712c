/*
 * Checks the length, then that there are digits only, then the range. The result's text holds just
 * the digits: "80a" is invalid with the text "80".
 */
#include "PortNumberInputValidator.h"

#include "ValidatorTexts.h"

InputValidationResult PortNumberInputValidator::validate(const QString& input) const {
    const InputValidationResult lengthResult = AbstractInputValidator::validate(input);
    if (!lengthResult.isValid())
        return lengthResult;

    QString digits;
    for (const QChar character : input) {
        if (character.isDigit())
            digits += character;
    }
    if (digits.size() < input.size())
        return createResult(digits, ValidatorTexts::numbersOnly.text());

    // Five digits cannot overflow an int, and a failed conversion gives 0, which the range
    // rejects.
    const int port = digits.toInt();
    const bool isPort = port >= 1 && port <= 65535;
    return createResult(digits, isPort ? QString() : ValidatorTexts::portNumberRange.text());
}
