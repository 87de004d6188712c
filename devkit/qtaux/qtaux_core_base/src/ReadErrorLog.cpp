/*
 * Keeps the FirstOnly scopes of each thread as a stack linked through m_outer and counts errors in
 * the innermost one.
 */
#include "ReadErrorLog.h"

#include <utility>

namespace {

thread_local ReadErrorLog::FirstOnly* innermost = nullptr;

} // namespace

ReadErrorLog::FirstOnly::FirstOnly() : m_outer(std::exchange(innermost, this)) {}

ReadErrorLog::FirstOnly::~FirstOnly() {
    // Scopes must end in the reverse order of their creation, or this would bring back the wrong
    // one.
    innermost = m_outer;
    for (auto it = m_errorCounts.cbegin(); it != m_errorCounts.cend(); ++it) {
        if (it.value() > 1)
            QMessageLogger(nullptr, 0, it.key()).critical() << "Errors like this one:" << it.value();
    }
}

// Compilers end a template's signature with its arguments: "[with Record = Room]".
QByteArray ReadErrorLog::lastTemplateArgument(const QByteArray& functionInfo) {
    constexpr QByteArrayView sign = " = ";
    return functionInfo.sliced(functionInfo.lastIndexOf(sign) + sign.size()).chopped(1);
}

bool ReadErrorLog::isWorthLogging(const char* className) {
    // Without a scope every error is logged. Counts are keyed by pointer, which works because
    // className() keeps one static text per class.
    return !innermost || ++innermost->m_errorCounts[className] == 1;
}
