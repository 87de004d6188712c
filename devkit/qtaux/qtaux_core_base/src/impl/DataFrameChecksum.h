#pragma once

#include <QByteArrayView>

// The sum is 31 * sum + byte for every byte, in 32 bits.
qint32 dataFrameChecksum(QByteArrayView data);
