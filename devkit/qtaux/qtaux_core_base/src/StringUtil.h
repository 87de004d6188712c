#pragma once

#include <QString>
#include <QStringList>

class StringUtil {
public:
    // Any of CR LF, CR and LF ends a line; a text always has at least one line.
    static QStringList splitTextToLines(const QString& text);

    // The class name in a compiler's full signature of a method, as Q_FUNC_INFO gives it.
    // A class outside any namespace keeps the words before its name: "QString User".
    static QString shortClassNameFromFullMethodName(const QString& fullMethodName);
    static QString fullClassNameFromFullMethodName(const QString& fullMethodName);

    static QString htmlToPlainText(const QString& html);
};
