#include "WireTypes.h"

using namespace Qt::StringLiterals;

namespace wire {

namespace {

QLatin1StringView valueTypeName(ArgType type) {
    switch (type.value()) {
    case ArgType::Bool:
        return "bool"_L1;
    case ArgType::Int8:
        return "qint8"_L1;
    case ArgType::Int16:
        return "qint16"_L1;
    case ArgType::UInt16:
        return "quint16"_L1;
    case ArgType::Int32:
        return "qint32"_L1;
    case ArgType::UInt32:
        return "quint32"_L1;
    case ArgType::Int64:
        return "qint64"_L1;
    case ArgType::Double:
        return "double"_L1;
    case ArgType::ByteArray:
        return "QByteArray"_L1;
    case ArgType::String:
        return "QString"_L1;
    case ArgType::Int8List:
        return "QList<qint8>"_L1;
    case ArgType::Int16List:
        return "QList<qint16>"_L1;
    case ArgType::Int64List:
        return "QList<qint64>"_L1;
    default:
        return "QSize"_L1;
    }
}

} // namespace

QString readErrorText(ArgType type, qint64 index) {
    return u"Cannot read %1 by index %2"_s.arg(valueTypeName(type)).arg(index);
}

} // namespace wire
