/*
 * Holds attributes as a name with a list of values, both for requests and for received entries. A
 * value keeps bytes only; text is converted on the way in and out.
 */
#pragma once

#include <QList>
#include <QString>

// Texts travel as UTF-8; pictures and the like are bytes as they are.
class LdapAttributeValue {
public:
    LdapAttributeValue(const QString& text) : m_bytes(text.toUtf8()) {}
    LdapAttributeValue(const QByteArray& bytes) : m_bytes(bytes) {}

    const QByteArray& toByteArray() const { return m_bytes; }
    // Bytes that aren't valid UTF-8 become replacement characters, so use toByteArray() for binary
    // values.
    QString toString() const { return QString::fromUtf8(m_bytes); }

private:
    QByteArray m_bytes;
};

class LdapAttributeValueList : public QList<LdapAttributeValue> {
public:
    using QList<LdapAttributeValue>::QList;

    QStringList toStringList() const {
        QStringList texts;
        for (const LdapAttributeValue& value : *this)
            texts.append(value.toString());
        return texts;
    }
};

struct LdapAttribute {
    QString name = {};
    LdapAttributeValueList values = {};
};

struct LdapModifyOption {
    // requests::modify() sends these numbers as they are.
    enum Operation { Add = 0, Delete = 1, Replace = 2 };

    Operation operation = Add;
    LdapAttribute attribute = {};
};
