/*
 * Renders a range as its class name with the bounds in brackets, such as 3..8, or with Null for a
 * null range.
 */
#include "EntityIdRange.h"

#include "StringUtil.h"

using namespace Qt::StringLiterals;

QString EntityIdRange::toString() const {
    const QString className = StringUtil::shortClassNameFromFullMethodName(QString::fromUtf8(Q_FUNC_INFO));
    const QString body = m_isNull ? u"Null"_s : u"%1..%2"_s.arg(m_fromEntityId).arg(m_toEntityId);
    return QString(className + u'[' + body + u']');
}
