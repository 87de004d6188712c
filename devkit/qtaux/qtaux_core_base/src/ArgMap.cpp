/*
 * Stores each value as a list of one element under its key, which lets ArgList do the encoding and
 * the type checks. On the wire the map is one flat list in which Int16 keys alternate with byte
 * arrays, each holding the bytes of such a one-element list. The insert methods build these lists,
 * and the get methods read element 0 back.
 */
#include "ArgMap.h"

namespace {

// Argument is deduced apart from T because some append methods take a reference: for a byte array
// T is QByteArray and Argument is const QByteArray&.
template <class T, class Argument>
ArgList listOf(void (ArgList::*append)(Argument), const T& value) {
    ArgList list;
    (list.*append)(value);
    return list;
}

} // namespace

bool ArgMap::fromByteArray(const QByteArray& bytes, ArgMap* map) {
    ArgList args;
    if (!ArgList::fromByteArray(bytes, &args) || args.size() % 2 != 0)
        return false;

    // Filled first and assigned at the end, so that a bad pair halfway through leaves the map
    // unchanged. When a key comes twice, the later value wins.
    QMap<qint16, ArgList> values;
    for (qint64 i = 0; i < args.size(); i += 2) {
        qint16 key = 0;
        QByteArray valueBytes;
        ArgList value;
        // A value must hold exactly one element, since get() looks at index 0 and nothing else.
        // Its type is not judged here, so values under unknown keys are kept and written out again
        // by toByteArray().
        if (!args.getInt16(i, &key) || !args.getByteArray(i + 1, &valueBytes) ||
            !ArgList::fromByteArray(valueBytes, &value) || value.size() != 1)
            return false;
        values.insert(key, value);
    }
    map->m_values = values;
    return true;
}

// QMap goes through its keys in ascending order, so the bytes do not depend on the order of
// insertion. A single key with a bool takes 10 bytes: 3 for the key and 5 + 2 for the wrapped
// value.
QByteArray ArgMap::toByteArray() const {
    ArgList args;
    for (auto it = m_values.cbegin(); it != m_values.cend(); ++it) {
        args.appendInt16(it.key());
        args.appendByteArray(it.value().data());
    }
    return args.data();
}

// An absent key and a value of another type both give false, the second through the tag check of
// the ArgList method passed as read.
template <class T>
bool ArgMap::get(qint16 key, bool (ArgList::*read)(qint64, T*) const, T* value) const {
    const auto it = m_values.constFind(key);
    return it != m_values.cend() && (it.value().*read)(0, value);
}

// As with the other insert methods, an earlier value under the key is replaced, even one of
// another type.
void ArgMap::insertBool(qint16 key, bool value) {
    m_values.insert(key, listOf(&ArgList::appendBool, value));
}
void ArgMap::insertInt8(qint16 key, qint8 value) {
    m_values.insert(key, listOf(&ArgList::appendInt8, value));
}
void ArgMap::insertInt32(qint16 key, qint32 value) {
    m_values.insert(key, listOf(&ArgList::appendInt32, value));
}
void ArgMap::insertInt64(qint16 key, qint64 value) {
    m_values.insert(key, listOf(&ArgList::appendInt64, value));
}
void ArgMap::insertInt64List(qint16 key, const QList<qint64>& values) {
    // Built by hand because appendInt64List() is overloaded, and listOf() could not deduce which
    // one is meant.
    ArgList list;
    list.appendInt64List(values);
    m_values.insert(key, list);
}
void ArgMap::insertByteArray(qint16 key, const QByteArray& value) {
    m_values.insert(key, listOf(&ArgList::appendByteArray, value));
}
void ArgMap::insertString(qint16 key, const QString& value) {
    m_values.insert(key, listOf(&ArgList::appendString, value));
}
void ArgMap::insertStringList(qint16 key, const QStringList& values) {
    m_values.insert(key, listOf(&ArgList::appendStringList, values));
}

bool ArgMap::getBool(qint16 key, bool* value) const {
    return get(key, &ArgList::getBool, value);
}
bool ArgMap::getInt8(qint16 key, qint8* value) const {
    return get(key, &ArgList::getInt8, value);
}
bool ArgMap::getInt32(qint16 key, qint32* value) const {
    return get(key, &ArgList::getInt32, value);
}
bool ArgMap::getInt64(qint16 key, qint64* value) const {
    return get(key, &ArgList::getInt64, value);
}
bool ArgMap::getInt64List(qint16 key, QList<qint64>* values) const {
    return get(key, &ArgList::getInt64List, values);
}
bool ArgMap::getByteArray(qint16 key, QByteArray* value) const {
    return get(key, &ArgList::getByteArray, value);
}
bool ArgMap::getString(qint16 key, QString* value) const {
    return get(key, &ArgList::getString, value);
}
bool ArgMap::getStringList(qint16 key, QStringList* values) const {
    return get(key, &ArgList::getStringList, values);
}

// The forms with a default rely on the pointer forms leaving the output alone on failure, so the
// result can be ignored. The default therefore also stands in for a value of another type.
bool ArgMap::getBool(qint16 key, bool defaultValue) const {
    bool value = defaultValue;
    getBool(key, &value);
    return value;
}
qint8 ArgMap::getInt8(qint16 key, qint8 defaultValue) const {
    qint8 value = defaultValue;
    getInt8(key, &value);
    return value;
}
qint32 ArgMap::getInt32(qint16 key, qint32 defaultValue) const {
    qint32 value = defaultValue;
    getInt32(key, &value);
    return value;
}
qint64 ArgMap::getInt64(qint16 key, qint64 defaultValue) const {
    qint64 value = defaultValue;
    getInt64(key, &value);
    return value;
}
QList<qint64> ArgMap::getInt64List(qint16 key, const QList<qint64>& defaultValue) const {
    QList<qint64> value = defaultValue;
    getInt64List(key, &value);
    return value;
}
QByteArray ArgMap::getByteArray(qint16 key, const QByteArray& defaultValue) const {
    QByteArray value = defaultValue;
    getByteArray(key, &value);
    return value;
}
QString ArgMap::getString(qint16 key, const QString& defaultValue) const {
    QString value = defaultValue;
    getString(key, &value);
    return value;
}
QStringList ArgMap::getStringList(qint16 key, const QStringList& defaultValue) const {
    QStringList value = defaultValue;
    getStringList(key, &value);
    return value;
}
