#pragma once

#include <QByteArray>

// Cuts a byte stream into messages: each travels behind a signature, its length and a checksum.
class DataFrame {
public:
    static constexpr char DataFrameSignature[] = "TOVRNDF:";
    static constexpr qsizetype HeaderSize = 16;

    DataFrame() = default;
    explicit DataFrame(const QByteArray& data) : m_isNull(false), m_data(data) {}

    bool isNull() const { return m_isNull; }
    const QByteArray& data() const& { return m_data; }
    QByteArray data() && { return std::move(m_data); }

    QByteArray toByteArray() const;
    // For a frame whose payload was written into it: fills in the first HeaderSize bytes.
    static void writeHeader(QByteArray* frame);

    // Takes the first frame off the front of the buffer. Null when no whole frame is there yet, and also
    // when a damaged one was dropped: what stands behind it then comes with the next call.
    static DataFrame readFrom(QByteArray* buffer, int maxDataLength);

    // One step of it.
    enum class Finding { Incomplete, Frame, InvalidLength, WrongChecksum };
    static Finding takeFirst(QByteArray* buffer, int maxDataLength, DataFrame* frame);

private:
    bool m_isNull = true;
    QByteArray m_data;
};
