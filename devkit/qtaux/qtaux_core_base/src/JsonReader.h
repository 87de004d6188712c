#pragma once

#include <QJsonValue>
#include <QString>
#include <QStringList>

class JsonReaderErrors {
public:
    void append(const QString& text) { m_texts.append(text); }
    bool isEmpty() const { return m_texts.isEmpty(); }
    const QStringList& texts() const { return m_texts; }
    QString toString() const;

private:
    QStringList m_texts;
};

// Reads values out of a JSON document by paths such as "a.b[3].c" or "a.b.length". Problems
// are collected, so a reader of many fields asks hasErrors() once at the end.
class JsonReader {
public:
    enum StringReadMode {
        RequiredTrimmed = 0, // present and not blank
        Required = 1,        // present
        Optional = 2
    };

    explicit JsonReader(const QByteArray& json);

    // Undefined, and no error, when only the last key is missing.
    QJsonValue valueByPath(const QString& path);
    // Numbers and booleans are read as their texts; a null text stands for a missing value.
    QString readString(const QString& path, StringReadMode mode);
    // Numbers are read through their text of six digits; larger ones must be JSON texts.
    qint64 readInt64(const QString& path);

    const JsonReaderErrors& errors() const { return m_errors; }
    bool hasErrors() const { return !m_errors.isEmpty(); }

private:
    QJsonValue fail(const QString& errorText);
    QString checkedText(const QJsonValue& value, const QString& path, StringReadMode mode);

    QJsonValue m_root;
    JsonReaderErrors m_errors;
};
