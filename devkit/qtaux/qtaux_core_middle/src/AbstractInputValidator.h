#pragma once

#include "InputValidationResult.h"

#include <QObject>

// Checks one text that a person typed. This base tests its length only, in UTF-16 units.
class AbstractInputValidator : public QObject {
public:
    AbstractInputValidator(int minimumLength, int maximumLength, QObject* parent);

    virtual InputValidationResult validate(const QString& input) const;
    // One sentence that states the rules.
    virtual QString requirements() const;

protected:
    // Valid when there is no message.
    static InputValidationResult createResult(const QString& text, const QString& message);

    int minimumLength() const { return m_minimumLength; }
    int maximumLength() const { return m_maximumLength; }

private:
    int m_minimumLength;
    int m_maximumLength;
};
