#pragma once

#include <QByteArray>

// Makes the same bytes as qCompress, but keeps its tables from call to call: for the
// short arguments of a message, setting them up takes far longer than compressing.
class ZlibDeflater {
public:
    static QByteArray compress(const QByteArray& bytes);
};
