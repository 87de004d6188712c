#include "ArgListToStringHelper.h"

#include <QStringList>

using namespace Qt::StringLiterals;

namespace serialization_impl {

namespace {

template <class Values>
QString shortened(QLatin1StringView kind, const Values& values) {
    const auto join = [&values](qsizetype from, qsizetype to) {
        QStringList texts;
        for (qsizetype i = from; i < to; ++i)
            texts.append(QString::number(values.at(i)));
        return texts.join(", "_L1);
    };
    const qsizetype size = values.size();
    const QString text = size <= 7 ? join(0, size) : QString(join(0, 3) + " .. "_L1 + join(size - 3, size));
    return QString(kind + u'(' + QString::number(size) + ")["_L1 + text + u']');
}

} // namespace

QString ArgListToStringHelper::toStringInt8List(const QList<qint8>& values) {
    return shortened("Int8List"_L1, values);
}
QString ArgListToStringHelper::toStringUInt8List(const QList<quint8>& values) {
    return shortened("UInt8List"_L1, values);
}
QString ArgListToStringHelper::toStringInt16List(const QList<qint16>& values) {
    return shortened("Int16List"_L1, values);
}
QString ArgListToStringHelper::toStringUInt16List(const QList<quint16>& values) {
    return shortened("UInt16List"_L1, values);
}
QString ArgListToStringHelper::toStringInt32List(const QList<qint32>& values) {
    return shortened("Int32List"_L1, values);
}
QString ArgListToStringHelper::toStringUInt32List(const QList<quint32>& values) {
    return shortened("UInt32List"_L1, values);
}
QString ArgListToStringHelper::toStringInt64List(const QList<qint64>& values) {
    return shortened("Int64List"_L1, values);
}
QString ArgListToStringHelper::toStringUInt64List(const QList<quint64>& values) {
    return shortened("UInt64List"_L1, values);
}
QString ArgListToStringHelper::toStringFloatList(const QList<float>& values) {
    return shortened("FloatList"_L1, values);
}
QString ArgListToStringHelper::toStringDoubleList(const QList<double>& values) {
    return shortened("DoubleList"_L1, values);
}
QString ArgListToStringHelper::toStringByteArray(const QByteArray& value) {
    return shortened("ByteArray"_L1, QList<qint8>(value.cbegin(), value.cend()));
}

} // namespace serialization_impl
