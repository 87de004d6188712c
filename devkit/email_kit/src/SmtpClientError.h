#pragma once

#include <QString>

// Clients of the server know the numbers.
class SmtpClientError {
public:
    enum Value {
        NoError = 0,
        ConnectionError = 1,
        AuthError = 2,
        SmtpServerError = 3,
        InconsistentStateError = 4,
    };

    constexpr SmtpClientError(Value value = NoError) : m_value(value) {}

    constexpr int value() const { return m_value; }
    // For people; empty when there is no error.
    QString description() const;

    friend constexpr bool operator==(SmtpClientError, SmtpClientError) = default;

private:
    Value m_value;
};
