#pragma once

#include <QByteArray>
#include <QtEndian>

// Writes little-endian integers and bytes one after another, without tags or lengths.
class ByteArrayWriter {
public:
    void writeByteArray(const QByteArray& bytes) { m_data.append(bytes); }
    void writeInt8(qint8 value) { write(value); }
    void writeInt16(qint16 value) { write(value); }
    void writeUInt16(quint16 value) { write(value); }
    void writeInt64(qint64 value) { write(value); }

    void reserve(qsizetype size) { m_data.reserve(size); }
    const QByteArray& data() const { return m_data; }

private:
    template <class T>
    void write(T value) {
        char bytes[sizeof(T)];
        qToLittleEndian(value, bytes);
        m_data.append(bytes, sizeof(bytes));
    }

    QByteArray m_data;
};
