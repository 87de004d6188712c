#pragma once

#include "AbstractInputValidator.h"

// The form of a user name only, not whether it is taken; its text is in lower case.
class UserNameInputValidator : public AbstractInputValidator {
public:
    explicit UserNameInputValidator(QObject* parent) : AbstractInputValidator(1, 128, parent) {}

    InputValidationResult validate(const QString& input) const override;
    QString requirements() const override;
};
