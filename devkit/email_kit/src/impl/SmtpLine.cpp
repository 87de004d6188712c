#include "SmtpLine.h"

namespace email_kit_impl {

namespace {

constexpr qsizetype CodeSize = 3;
constexpr int MinCode = 200;
constexpr int MaxCode = 599;

bool isSpace(char character) {
    return character == ' ' || (character >= '\t' && character <= '\r');
}

} // namespace

std::optional<SmtpLine> SmtpLine::fromByteArray(const QByteArray& bytes) {
    const QByteArray line = bytes.chopped(std::min<qsizetype>(2, bytes.size()));
    bool isNumber = false;
    const int code = line.first(std::min(CodeSize, line.size())).toInt(&isNumber);
    if (!isNumber || code < MinCode || code > MaxCode)
        return std::nullopt;
    if (line.size() == CodeSize)
        return SmtpLine{true, code};

    const char separator = line[CodeSize];
    const auto wordStart = line.begin() + CodeSize + 1;
    const auto wordEnd = std::find_if(wordStart, line.end(), isSpace);
    if (separator != ' ' && (separator != '-' || wordStart == wordEnd))
        return std::nullopt;
    const auto restStart = wordEnd == line.end() ? wordEnd : wordEnd + 1;
    return SmtpLine{separator == ' ', code, QString::fromLatin1(QByteArrayView(wordStart, wordEnd)),
                    QString::fromLatin1(QByteArrayView(restStart, line.end()))};
}

} // namespace email_kit_impl
