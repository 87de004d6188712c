#pragma once

#include <QString>

class InputValidationResult {
public:
    InputValidationResult(bool isValid, const QString& text, const QString& message, const QString& colorName)
        : m_isValid(isValid), m_text(text), m_message(message), m_colorName(colorName) {}

    bool isValid() const { return m_isValid; }
    const QString& text() const { return m_text; }           // the input as the validator understood it
    const QString& message() const { return m_message; }     // for people, in their language
    const QString& colorName() const { return m_colorName; } // of the message

private:
    bool m_isValid;
    QString m_text;
    QString m_message;
    QString m_colorName;
};
