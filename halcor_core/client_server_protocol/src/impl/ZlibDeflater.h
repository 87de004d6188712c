#pragma once

#include <QByteArray>

// Makes the same bytes as qCompress, but keeps its tables from call to call: for the
// short arguments of a message, setting them up takes far longer than compressing.
class ZlibDeflater {
public:
    enum class Method {
        Deflate,
        Store // as they are: a file's bytes are compressed already, or soon will be by somebody who has the
              // time
    };
    static void append(QByteArray* output, const QByteArray& bytes, Method method);
};
