#include "EmailAddressInputValidator.h"

#include "ValidatorTexts.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

InputValidationResult EmailAddressInputValidator::validate(const QString& input) const {
    // It ends in \z and not in $, which would let a line feed into the headers of a mail.
    static const QRegularExpression address(
        uR"(^[0-9A-Za-z_+-]+(\.[0-9A-Za-z_+-]+)*@([0-9A-Za-z]+(-+[0-9A-Za-z]+)*\.)+[A-Za-z]{2,}\z)"_s);
    const bool isAddress = address.match(input).hasMatch();
    return createResult(input, isAddress ? QString() : ValidatorTexts::invalidEmailAddress.text());
}
