#pragma once

#include "UserNameInputValidator.h"

class Engine;

// Also refuses the names that users have already.
class HalcorUserNameInputValidator : public UserNameInputValidator {
public:
    HalcorUserNameInputValidator(Engine* engine, QObject* parent);

    InputValidationResult validate(const QString& userName) const override;

private:
    Engine* m_engine;
};
