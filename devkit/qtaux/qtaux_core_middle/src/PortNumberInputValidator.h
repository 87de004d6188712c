/*
 * Accepts up to five digits, enough for the highest port number, 65535.
 */
#pragma once

#include "AbstractInputValidator.h"

class PortNumberInputValidator : public AbstractInputValidator {
public:
    explicit PortNumberInputValidator(QObject* parent) : AbstractInputValidator(1, 5, parent) {}

    InputValidationResult validate(const QString& input) const override;
};
