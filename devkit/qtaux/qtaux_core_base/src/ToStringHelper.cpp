/*
 * Collects names and values in turn in m_items and joins them only in toString(). The other
 * append() overloads convert their value and end in the one for QString, which adds exactly two
 * items; toString() relies on that when it steps by two. A base class's text goes in first, under
 * an empty name.
 */
#include "ToStringHelper.h"

#include "StringUtil.h"

using namespace Qt::StringLiterals;

ToStringHelper::ToStringHelper(const QString& className, const QString& baseText) : m_className(className) {
    if (!baseText.isEmpty())
        append(QString(), extractToStringBody(baseText));
}

ToStringHelper ToStringHelper::forMethod(const char* functionInfo, const QString& baseText) {
    return ToStringHelper(StringUtil::shortClassNameFromFullMethodName(QString::fromUtf8(functionInfo)),
                          baseText);
}

QString ToStringHelper::extractToStringBody(const QString& text) {
    const auto bracket = text.indexOf(u'[');
    // "Room[id=1]" gives "id=1", the 2 standing for both brackets. Text with nothing before its
    // bracket is kept whole.
    if (bracket > 0 && text.endsWith(u']'))
        return text.mid(bracket + 1, text.size() - bracket - 2);
    return text;
}

ToStringHelper& ToStringHelper::append(QAnyStringView name, const QString& value) {
    QString label = name.toString();
    // Lets a member be named by its expression: "m_range.toString()" is shown as "m_range".
    if (const auto suffix = ".toString()"_L1; label.endsWith(suffix))
        label.chop(suffix.size());
    m_items << label << value;
    return *this;
}

ToStringHelper& ToStringHelper::append(QAnyStringView name, const QByteArray& value) {
    return append(name, QString::fromLatin1(value.toHex()));
}

ToStringHelper& ToStringHelper::append(QAnyStringView name, const char* value) {
    return append(name, QString::fromUtf8(value));
}

ToStringHelper& ToStringHelper::append(QAnyStringView name, const QSize& value) {
    return append(name, u"QSize[%1x%2]"_s.arg(value.width()).arg(value.height()));
}

QString ToStringHelper::toString() const {
    qsizetype first = 0;
    // Looks at the first pair only, so after a base text the flag prints like any other member.
    if (m_items.size() >= 2 && (m_items[0] == "m_isNull"_L1 || m_items[0] == "isNull()"_L1)) {
        if (m_items[1] == "true"_L1)
            return m_className + "[Null]"_L1;
        first = 2;
    }

    QString body;
    for (qsizetype i = first; i < m_items.size(); i += 2) {
        if (!body.isEmpty())
            body += ", "_L1;
        // The base text has no name and therefore gets no equals sign.
        if (!m_items[i].isEmpty())
            body += m_items[i] + u'=';
        body += m_items[i + 1];
    }
    return m_className + u'[' + body + u']';
}
