#pragma once

#include <QByteArray>

// Reads little-endian integers and bytes that stand without tags or lengths.
// A read that does not fit into the bytes left reads nothing and does not move.
class ByteArrayReader {
public:
    // The bytes are borrowed and must outlive the reader.
    explicit ByteArrayReader(const QByteArray* bytes) : m_bytes(bytes) {}

    qint64 bytesLeft() const { return m_bytes->size() - m_position; }
    QByteArray readRemaining();

    bool readUInt16(quint16* value);
    bool readInt64(qint64* value);
    qint16 readInt16();
    qint64 readInt64();

private:
    template <class T>
    bool read(T* value);

    const QByteArray* m_bytes;
    qint64 m_position = 0;
};
