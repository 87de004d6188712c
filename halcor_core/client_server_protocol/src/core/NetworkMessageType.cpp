#include "NetworkMessageType.h"

#include <QDebug>

#include <array>

using namespace Qt::StringLiterals;

namespace client_server_protocol {

namespace {

constexpr auto Mark = NetworkMessageType::NetworkMessageWithCompressedArgsDataMark;

enum Compression : quint8 { Incompressible, Compressible, MostlyCompressed };

struct TypeInfo {
    const char* name = nullptr;
    Compression compression = Compressible;
};

constexpr auto typeInfos = [] {
    std::array<TypeInfo, NetworkMessageType::LargestNumber + 1> infos;
    infos[0].name = "Unknown";
#define MESSAGE(number, name, compression) infos[number] = {#name, compression};
    HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE)
#undef MESSAGE
    return infos;
}();

const TypeInfo* findInfo(int number) {
    if (number < 0 || number > NetworkMessageType::LargestNumber || !typeInfos[number].name)
        return nullptr;
    return &typeInfos[number];
}

} // namespace

QString NetworkMessageType::name() const {
    if (const TypeInfo* info = findInfo(m_value))
        return QString::fromLatin1(info->name);
    if (m_value == Mark)
        return u"NetworkMessageWithCompressedArgsDataMark"_s;
    const QString number = QString::number(m_value);
    qCritical() << "Unexpected m_value:" << number;
    return number;
}

bool NetworkMessageType::isCompressionWorthIt() const {
    const TypeInfo* info = findInfo(m_value);
    return !info || info->compression != Incompressible;
}

bool NetworkMessageType::isMostlyCompressed() const {
    const TypeInfo* info = findInfo(m_value);
    return info && info->compression == MostlyCompressed;
}

NetworkMessageType NetworkMessageType::fromInt(int number) {
    if (findInfo(number) || number == Mark)
        return static_cast<Value>(number);
    qCritical() << "Unexpected value:" << number;
    return Unknown;
}

const FlatSet<qint16>& NetworkMessageType::all() {
    static const FlatSet<qint16> numbers = [] {
        FlatSet<qint16> set;
        for (qint16 number = 0; number <= LargestNumber; ++number) {
            if (findInfo(number))
                set.insert(number);
        }
        set.insert(Mark);
        return set;
    }();
    return numbers;
}

} // namespace client_server_protocol
