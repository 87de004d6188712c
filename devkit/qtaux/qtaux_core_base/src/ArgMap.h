#pragma once

#include "ArgList.h"

#include <QMap>

// An extensible record: values under small integer keys. Readers ask for the keys
// they know, so older and newer programs read each other's bytes.
class ArgMap {
public:
    // Replaces the map by what the bytes hold; false, and no change, when they are malformed.
    static bool fromByteArray(const QByteArray& bytes, ArgMap* map);
    QByteArray toByteArray() const;

    void insertBool(qint16 key, bool value);
    void insertInt8(qint16 key, qint8 value);
    void insertInt32(qint16 key, qint32 value);
    void insertInt64(qint16 key, qint64 value);
    void insertInt64List(qint16 key, const QList<qint64>& values);
    void insertByteArray(qint16 key, const QByteArray& value);
    void insertString(qint16 key, const QString& value);
    void insertStringList(qint16 key, const QStringList& values);

    // False, and no change of the output, when the key is absent or holds another type.
    bool getBool(qint16 key, bool* value) const;
    bool getInt8(qint16 key, qint8* value) const;
    bool getInt32(qint16 key, qint32* value) const;
    bool getInt64(qint16 key, qint64* value) const;
    bool getInt64List(qint16 key, QList<qint64>* values) const;
    bool getByteArray(qint16 key, QByteArray* value) const;
    bool getString(qint16 key, QString* value) const;
    bool getStringList(qint16 key, QStringList* values) const;

    bool getBool(qint16 key, bool defaultValue) const;
    qint8 getInt8(qint16 key, qint8 defaultValue) const;
    qint32 getInt32(qint16 key, qint32 defaultValue) const;
    qint64 getInt64(qint16 key, qint64 defaultValue) const;
    QList<qint64> getInt64List(qint16 key, const QList<qint64>& defaultValue) const;
    QByteArray getByteArray(qint16 key, const QByteArray& defaultValue) const;
    QString getString(qint16 key, const QString& defaultValue) const;
    QStringList getStringList(qint16 key, const QStringList& defaultValue) const;

private:
    template <class T>
    bool get(qint16 key, bool (ArgList::*read)(qint64, T*) const, T* value) const;

    QMap<qint16, ArgList> m_values; // each list holds one element
};
