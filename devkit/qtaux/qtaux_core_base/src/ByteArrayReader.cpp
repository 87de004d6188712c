#include "ByteArrayReader.h"

#include <QtEndian>

template <class T>
bool ByteArrayReader::read(T* value) {
    if (bytesLeft() < qint64(sizeof(T)))
        return false;
    *value = qFromLittleEndian<T>(m_bytes->constData() + m_position);
    m_position += sizeof(T);
    return true;
}

bool ByteArrayReader::readUInt16(quint16* value) {
    return read(value);
}

bool ByteArrayReader::readInt64(qint64* value) {
    return read(value);
}

qint16 ByteArrayReader::readInt16() {
    qint16 value = 0;
    read(&value);
    return value;
}

qint64 ByteArrayReader::readInt64() {
    qint64 value = 0;
    read(&value);
    return value;
}

QByteArray ByteArrayReader::readRemaining() {
    const QByteArray rest = m_bytes->mid(m_position);
    m_position = m_bytes->size();
    return rest;
}
