#include "ByteArrayUtil.h"

#include <QDebug>

namespace {

bool decode(QByteArrayView hex, QByteArray* bytes) {
    if (hex.size() % 2 != 0)
        return false;
    bytes->reserve(hex.size() / 2);
    for (qsizetype i = 0; i < hex.size(); i += 2) {
        bool isNumber = false;
        bytes->append(char(hex.sliced(i, 2).toUShort(&isNumber, 16)));
        if (!isNumber)
            return false;
    }
    return true;
}

} // namespace

bool ByteArrayUtil::fromHex(const QByteArray& hex, QByteArray* bytes) {
    QByteArray decoded;
    if (!decode(hex, &decoded)) {
        qCritical() << "Wrong hexEncoded arg:" << QString::fromUtf8(hex);
        return false;
    }
    *bytes = decoded;
    return true;
}
