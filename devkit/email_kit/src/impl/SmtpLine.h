#pragma once

#include <QString>

#include <optional>

namespace email_kit_impl {

// A line of a reply, as in "250-AUTH PLAIN LOGIN".
struct SmtpLine {
    bool isLast;
    int code;
    QString firstWord = {};
    QString rest = {};

    // Takes the line with its end; nothing when it is no such line.
    static std::optional<SmtpLine> fromByteArray(const QByteArray& bytes);
};

} // namespace email_kit_impl
