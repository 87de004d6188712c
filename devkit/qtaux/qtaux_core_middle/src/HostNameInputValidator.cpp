/*
 * Builds a lower-case copy of the input from its accepted characters and reports the first problem
 * found. The base checks the length before that.
 */
#include "HostNameInputValidator.h"

#include "ValidatorTexts.h"

InputValidationResult HostNameInputValidator::validate(const QString& input) const {
    const InputValidationResult lengthResult = AbstractInputValidator::validate(input);
    if (!lengthResult.isValid())
        return lengthResult;

    QString hostName;
    QString firstProblem;
    // Later problems are dropped, so those found in the loop win over a leading or trailing dot:
    // "a.." reports the consecutive dots.
    const auto addProblem = [&firstProblem](const Tr& problem) {
        if (firstProblem.isEmpty())
            firstProblem = problem.text();
    };

    // Starts as a null character, so a dot in first place is not taken for a second one.
    QChar previous;
    for (const QChar character : input) {
        const bool isDot = character == u'.';
        if (isDot && previous == u'.')
            addProblem(ValidatorTexts::consecutiveDots);
        else if (isDot || character.isLetter() || character.isDigit() || character == u'-' ||
                 character == u':')
            hostName += character.toLower();
        else
            addProblem(ValidatorTexts::invalidHostNameCharacter);
        previous = character;
    }

    if (hostName.startsWith(u'.'))
        addProblem(ValidatorTexts::leadingDot);
    if (hostName.endsWith(u'.'))
        addProblem(ValidatorTexts::trailingDot);
    return createResult(hostName, firstProblem);
}
