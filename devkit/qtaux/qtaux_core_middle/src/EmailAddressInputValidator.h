/*
 * Judges a mail address by one pattern; requirements() reports the bounds 1 and 253.
 */
#pragma once

#include "AbstractInputValidator.h"

class EmailAddressInputValidator : public AbstractInputValidator {
public:
    explicit EmailAddressInputValidator(QObject* parent) : AbstractInputValidator(1, 253, parent) {}

    InputValidationResult validate(const QString& input) const override;
};
