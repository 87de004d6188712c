/*
 * Parses the document once, then walks it from the root for each path, part by part. The typed
 * readers build on each other: readInt64() parses the text of readString(), which takes its value
 * from valueByPath(). A failure adds a text to m_errors and gives an empty value or 0. Errors are
 * never cleared, so an early one still shows after later reads succeed.
 */
#include "JsonReader.h"

#include "JsonPathSplitter.h"
#include "Scalars.h"

#include <QDebug>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

QString JsonReaderErrors::toString() const {
    return QString("JsonReaderErrors["_L1 + m_texts.join("; "_L1) + u']');
}

JsonReader::JsonReader(const QByteArray& json) {
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(json, &error);
    if (document.isNull())
        m_errors.append(error.errorString());
    else if (document.isObject())
        m_root = document.object();
    else
        m_root = document.array();
}

QJsonValue JsonReader::fail(const QString& errorText) {
    m_errors.append(errorText);
    return QJsonValue();
}

QJsonValue JsonReader::valueByPath(const QString& path) {
    QString splitError;
    const QStringList parts = JsonPathSplitter::split(path, &splitError);
    if (!splitError.isNull())
        return fail(splitError);

    QJsonValue value = m_root;
    for (qsizetype i = 0; i < parts.size(); ++i) {
        const QString& part = parts[i];
        if (value.isObject()) {
            // A missing key gives Undefined. That becomes an error only when more parts follow, as
            // it is neither object nor array.
            value = value.toObject().value(part);
            continue;
        }
        if (!value.isArray())
            return fail("Cannot traverse further: "_L1 + path);

        const QJsonArray array = value.toArray();
        // Only arrays answer to this word; in an object it is looked up as an ordinary key.
        if (part == "length"_L1) {
            if (i + 1 < parts.size())
                return fail("The \"length\" must be last part in path: "_L1 + path);
            return QJsonValue(qint64(array.size()));
        }
        bool isNumber = false;
        const int index = part.toInt(&isNumber);
        // The splitter does not know the document, so a key used on an array is noticed only here,
        // as is an index too large for int.
        if (!isNumber)
            return fail("Invalid index, integer expected: "_L1 + path);
        if (index < 0 || index >= array.size())
            return fail("Index out of bounds: "_L1 + path);
        value = array.at(index);
    }
    return value;
}

QString JsonReader::readString(const QString& path, StringReadMode mode) {
    const QJsonValue value = valueByPath(path);
    switch (value.type()) {
    case QJsonValue::Bool:
        return value.toBool() ? u"true"_s : u"false"_s;
    case QJsonValue::Double:
        // Six significant digits remain: 1234567 becomes "1.23457e+06", which readInt64() then
        // reports as an error.
        return QString::number(value.toDouble());
    // Containers have no text here, so they are an error in every mode, Optional included.
    case QJsonValue::Array:
    case QJsonValue::Object: {
        const QString error = u"Unexpected QJsonValue::Type: %1"_s.arg(value.type());
        qCritical().noquote() << error;
        m_errors.append(error);
        return QString();
    }
    case QJsonValue::String:
    case QJsonValue::Null:
    case QJsonValue::Undefined:
        break;
    }
    return checkedText(value, path, mode);
}

QString JsonReader::checkedText(const QJsonValue& value, const QString& path, StringReadMode mode) {
    // The text is null unless the value is a string, so a missing value differs from an empty
    // string.
    if (mode == Optional)
        return value.toString();
    if (!value.isString()) {
        m_errors.append(u"The \"%1\" is required"_s.arg(path));
        return QString();
    }
    if (mode == Required)
        return value.toString();
    const QString text = value.toString().trimmed();
    if (!text.isEmpty())
        return text;
    m_errors.append(u"The \"%1\" cannot be blank"_s.arg(path));
    return QString();
}

qint64 JsonReader::readInt64(const QString& path) {
    const QString text = readString(path, RequiredTrimmed);
    // A null text means that the error is already recorded; parsing it would add a second one.
    if (text.isNull())
        return 0;
    qint64 number = 0;
    if (!Scalars::fromString(text, &number))
        m_errors.append(u"Cannot parse qint64: \"%1\""_s.arg(text));
    // Still 0 after a failed parse, as Scalars leaves the output alone.
    return number;
}
