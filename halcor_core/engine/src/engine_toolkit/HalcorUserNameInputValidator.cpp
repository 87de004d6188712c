/*
 * Adds a check against the stored users to the general rules for user names.
 */
#include "HalcorUserNameInputValidator.h"

#include "Engine.h"
#include "User.h"
#include "UserEngine.h"

using namespace Qt::StringLiterals;

HalcorUserNameInputValidator::HalcorUserNameInputValidator(Engine* engine, QObject* parent)
    : UserNameInputValidator(parent), m_engine(engine) {}

InputValidationResult HalcorUserNameInputValidator::validate(const QString& userName) const {
    const InputValidationResult result = UserNameInputValidator::validate(userName);
    // The general rules come first, so a name that breaks them keeps its own error and costs no
    // lookup. A free name returns the base result unchanged.
    if (!result.isValid() || m_engine->userEngine()->findUserByUserName(userName).isNull())
        return result;
    return InputValidationResult(false, userName, u"The \"%1\" username is already taken"_s.arg(userName),
                                 u"#ff0000"_s);
}
