#include "RandomUtil.h"

#include <QList>
#include <QRandomGenerator>

#include <algorithm>

QByteArray RandomUtil::randomByteArray(int length) {
    if (length <= 0)
        return QByteArray();
    // The operating system's generator: who sees enough output of the global one can tell what comes next.
    QList<quint32> words((length + 3) / 4);
    QRandomGenerator::system()->fillRange(words.data(), words.size());
    return QByteArray(reinterpret_cast<const char*>(words.constData()), length);
}

bool RandomUtil::randomDecision(double probability) {
    const double draw = double(QRandomGenerator::global()->generate64() >> 11) * 0x1p-53;
    return std::clamp(probability, 0.0, 1.0) > draw;
}
