#pragma once

#include "ArgType.h"
#include "FlatSet.h"

#include <QByteArray>
#include <QList>
#include <QSize>
#include <QString>
#include <QStringList>

// An ordered list of typed values and, at the same time, its own wire form:
// each element is a tag byte and a little-endian payload. Messages, records and
// stored columns are written and read with it.
class ArgList {
public:
    // Replaces the list by what the bytes hold; false, and no change, when they are malformed.
    static bool fromByteArray(const QByteArray& bytes, ArgList* list);

    void appendBool(bool value);
    void appendInt8(qint8 value);
    void appendInt16(qint16 value);
    void appendUInt16(quint16 value);
    void appendInt32(qint32 value);
    void appendUInt32(quint32 value);
    void appendInt64(qint64 value);
    void appendDouble(double value);
    void appendInt8List(const QList<qint8>& values);
    void appendInt16List(const QList<qint16>& values);
    void appendInt64List(const QList<qint64>& values);
    void appendInt64List(const FlatSet<qint64>& values) { appendInt64List(values.list()); }
    void appendByteArray(const QByteArray& value);
    void appendString(const QString& value);
    void appendStringList(const QStringList& values);
    void appendSize(const QSize& value);
    void appendArgList(const ArgList& value);

    // False, and no change of the output, when there is no such element or it has another type.
    bool getBool(qint64 index, bool* value) const;
    bool getInt8(qint64 index, qint8* value) const;
    bool getInt16(qint64 index, qint16* value) const;
    bool getUInt16(qint64 index, quint16* value) const;
    bool getInt32(qint64 index, qint32* value) const;
    bool getUInt32(qint64 index, quint32* value) const;
    bool getInt64(qint64 index, qint64* value) const;
    bool getDouble(qint64 index, double* value) const;
    bool getInt8List(qint64 index, QList<qint8>* values) const;
    bool getUInt8List(qint64 index, QList<quint8>* values) const;
    bool getInt16List(qint64 index, QList<qint16>* values) const;
    bool getUInt16List(qint64 index, QList<quint16>* values) const;
    bool getInt32List(qint64 index, QList<qint32>* values) const;
    bool getUInt32List(qint64 index, QList<quint32>* values) const;
    bool getInt64List(qint64 index, QList<qint64>* values) const;
    bool getUInt64List(qint64 index, QList<quint64>* values) const;
    bool getFloatList(qint64 index, QList<float>* values) const;
    bool getDoubleList(qint64 index, QList<double>* values) const;
    bool getByteArray(qint64 index, QByteArray* value) const;
    bool getString(qint64 index, QString* value) const;
    bool getStringList(qint64 index, QStringList* values) const;
    bool getSize(qint64 index, QSize* value) const;
    bool getArgList(qint64 index, ArgList* value) const;

    bool removeAt(qint64 index);
    bool removeLast() { return removeAt(size() - 1); }
    void clear();

    qint64 size() const { return m_offsets.size(); }
    // The index must be one of the list's.
    ArgType typeAt(qint64 index) const { return static_cast<ArgType::Value>(m_data.at(m_offsets.at(index))); }
    const QByteArray& data() const { return m_data; }

    QString toString() const;

    // For log lines about messages from outside: at most 4,096 characters, and with
    // Secrets::Hidden only the length of every text and byte array.
    enum class Secrets { Shown, Hidden };
    QString toLogString(Secrets secrets) const;

private:
    template <class T>
    void appendScalar(ArgType::Value type, T value);
    template <class T>
    void appendNumbers(ArgType::Value type, const QList<T>& values);
    void appendRun(ArgType::Value type, QByteArrayView bytes);

    const char* payload(qint64 index, ArgType::Value type) const;
    template <class T>
    bool getScalar(qint64 index, ArgType::Value type, T* value) const;
    template <class T>
    bool getNumbers(qint64 index, ArgType::Value type, QList<T>* values) const;

    QList<qint64> m_offsets; // where the tag byte of each element stands in m_data
    QByteArray m_data;
};
