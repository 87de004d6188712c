#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

namespace serialization_impl {

// Lists of more than seven values show the first and last three only.
class ArgListToStringHelper {
public:
    static QString toStringInt8List(const QList<qint8>& values);
    static QString toStringUInt8List(const QList<quint8>& values);
    static QString toStringInt16List(const QList<qint16>& values);
    static QString toStringUInt16List(const QList<quint16>& values);
    static QString toStringInt32List(const QList<qint32>& values);
    static QString toStringUInt32List(const QList<quint32>& values);
    static QString toStringInt64List(const QList<qint64>& values);
    static QString toStringUInt64List(const QList<quint64>& values);
    static QString toStringFloatList(const QList<float>& values);
    static QString toStringDoubleList(const QList<double>& values);
    static QString toStringByteArray(const QByteArray& value);
};

} // namespace serialization_impl
