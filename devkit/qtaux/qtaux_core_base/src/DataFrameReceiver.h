#pragma once

#include "DataFrame.h"

// Puts one peer's frames together from bytes that arrive in any pieces.
class DataFrameReceiver {
public:
    explicit DataFrameReceiver(int maxDataLength) : m_maxDataLength(maxDataLength) {}

    void setMaxDataLength(int length) { m_maxDataLength = length; }

    void append(QByteArray bytes);
    // Null when no more whole frame is there. Damaged ones are passed over.
    DataFrame takeFrame();

    // Of the bytes that wait for the rest of their frame.
    qsizetype size() const { return m_buffer.size(); }

    // What the next frame's header states, as soon as it is there; -1 before.
    int nextDataLength() const;
    // Passes over the next frame, also the part that is still to come.
    void refuseFrame();

    // After many damaged or refused frames in a row, and when more bytes than a frame can have hold none.
    bool isHopeless() const;

private:
    bool mayHoldFrame() const;
    void appendToBuffer(const QByteArray& bytes);
    void skip();

    int m_maxDataLength;
    QByteArray m_buffer;
    qsizetype m_searchedSize = 0; // so many bytes of it hold no whole frame
    qsizetype m_refusedSize = 0;  // so many bytes are still to be passed over
    int m_refusalCount = 0;
};
