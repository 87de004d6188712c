#pragma once

#include "AbstractInputValidator.h"

// Accepts weak passwords too: the message and colour of a valid result tell the strength.
class PasswordInputValidator : public AbstractInputValidator {
public:
    enum ValidationMode {
        LengthOnly = 0, // for passwords of other systems, which must be taken as they are
        Full = 1
    };

    PasswordInputValidator(ValidationMode mode, QObject* parent)
        : AbstractInputValidator(1, 128, parent), m_mode(mode) {}

    InputValidationResult validate(const QString& password) const override;
    QString requirements() const override;

private:
    ValidationMode m_mode;
};
