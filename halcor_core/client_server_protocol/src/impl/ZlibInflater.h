#pragma once

#include <QByteArray>

// Inflates what qCompress made, but never beyond a limit, whatever length the bytes state:
// peers send them before they have logged in.
class ZlibInflater {
public:
    // Empty when the bytes are malformed or hold more than the limit.
    static QByteArray uncompress(const QByteArray& compressed, qsizetype maxUncompressedSize);
};
