/*
 * Splits texts into lines, takes class names out of method signatures and strips HTML tags by
 * pattern.
 */
#include "StringUtil.h"

#include <QDebug>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {

// At least two parts, or none after a log line.
QStringList splitMethodName(const QString& fullMethodName) {
    if (fullMethodName.isEmpty()) {
        qCritical() << "fullMethodName is empty";
        return {};
    }
    const QStringList parts = fullMethodName.split("::"_L1, Qt::SkipEmptyParts);
    if (parts.size() < 2) {
        qCritical() << "Wrong fullMethodName:" << fullMethodName;
        return {};
    }
    return parts;
}

} // namespace

QStringList StringUtil::splitTextToLines(const QString& text) {
    // CR LF must go first, or "a\r\nb" would give three lines instead of two.
    return QString(text).replace("\r\n"_L1, "\n"_L1).replace(u'\r', u'\n').split(u'\n');
}

QString StringUtil::shortClassNameFromFullMethodName(const QString& fullMethodName) {
    const QStringList parts = splitMethodName(fullMethodName);
    // The last part is the method and the one before it the class: "void a::B::run()" gives "B".
    return parts.isEmpty() ? QString() : parts[parts.size() - 2];
}

QString StringUtil::fullClassNameFromFullMethodName(const QString& fullMethodName) {
    QStringList parts = splitMethodName(fullMethodName);
    if (parts.isEmpty())
        return QString();
    parts.removeLast();
    // Only the method is dropped, so the same signature gives "void a::B".
    return parts.join("::"_L1);
}

QString StringUtil::htmlToPlainText(const QString& html) {
    static const QRegularExpression tag(u"<[^>]*>"_s);
    static const QRegularExpression whiteSpace(u"\\s+"_s);
    // Tags become spaces so that "a<br>b" gives "a b" and not "ab". Entities are left as they are.
    return QString(html).replace(tag, u" "_s).replace(whiteSpace, u" "_s);
}
