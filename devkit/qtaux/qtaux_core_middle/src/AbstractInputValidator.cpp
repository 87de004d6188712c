/*
 * Compares a text's length with two inclusive bounds and wraps the outcome in an
 * InputValidationResult. Derived validators can run this validate() first and build their own
 * results through createResult(), where an empty message alone makes a result valid.
 */
#include "AbstractInputValidator.h"

#include "ValidatorTexts.h"

using namespace Qt::StringLiterals;

AbstractInputValidator::AbstractInputValidator(int minimumLength, int maximumLength, QObject* parent)
    : QObject(parent), m_minimumLength(minimumLength), m_maximumLength(maximumLength) {}

InputValidationResult AbstractInputValidator::validate(const QString& input) const {
    if (input.size() < m_minimumLength)
        return createResult(input, ValidatorTexts::tooShort.text().arg(m_minimumLength));
    if (input.size() > m_maximumLength)
        return createResult(input, ValidatorTexts::tooLong.text().arg(m_maximumLength));
    return createResult(input, QString());
}

QString AbstractInputValidator::requirements() const {
    return ValidatorTexts::lengthRequirement.text().arg(m_minimumLength).arg(m_maximumLength);
}

InputValidationResult AbstractInputValidator::createResult(const QString& text, const QString& message) {
    // The colour is red even for a valid result, which has no message to show in it.
    return InputValidationResult(message.isEmpty(), text, message, u"#ff0000"_s);
}
