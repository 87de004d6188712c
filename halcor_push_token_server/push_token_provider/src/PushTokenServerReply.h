#pragma once

#include "NamedEnum.h"
#include "PushTokens.h"

// The push-token service's own error numbers; it alone knows what they mean.
class PushTokenServerError : public NamedEnum<PushTokenServerError> {
public:
    enum Value : qint8 { NoError = 0, Unknown = 100 };

    constexpr PushTokenServerError(Value value = NoError) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{NoError, "0"}, {1, "1"}, {2, "2"},        {3, "3"},
                                        {4, "4"},       {5, "5"}, {Unknown, "100"}};
    static constexpr Value fallback = Unknown;
    static constexpr const char* unknownNumberText = "Unhandled case:";
};

// What the push-token service answers.
class PushTokenServerReply {
public:
    PushTokenServerReply() = default;
    PushTokenServerReply(const PushTokens& pushTokens, const PushTokenServerError& error,
                         const QString& errorDetails)
        : m_pushTokens(pushTokens), m_error(error), m_errorDetails(errorDetails) {}

    const PushTokens& pushTokens() const { return m_pushTokens; }
    const PushTokenServerError& error() const { return m_error; }
    const QString& errorDetails() const { return m_errorDetails; }

    // What is missing stays null; bytes that are no JSON are logged.
    static PushTokenServerReply fromJson(const QByteArray& json);

private:
    PushTokens m_pushTokens;
    PushTokenServerError m_error;
    QString m_errorDetails;
};
