#pragma once

#include <QByteArray>

// The octets that say how long an element's content is.
class Asn1Length {
public:
    static QByteArray toByteArray(quint32 value);

    enum class Result { Read, Incomplete, Unsupported };
    // When it is read, the view then begins behind it.
    static Result takeFrom(QByteArrayView* bytes, quint32* value);
};
