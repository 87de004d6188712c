#pragma once

#include "AbstractInputValidator.h"

// Accepts host names in any script, IP addresses and a port behind them; its text is in lower case.
class HostNameInputValidator : public AbstractInputValidator {
public:
    explicit HostNameInputValidator(QObject* parent) : AbstractInputValidator(1, 253, parent) {}

    InputValidationResult validate(const QString& input) const override;
};
