#include "DataFrameReceiver.h"

#include <QDebug>
#include <QtEndian>

namespace {

constexpr int MaxRefusalsInARow = 16;
constexpr qsizetype ReadSize = 128 * 1024; // the last bytes of a frame come along with the next one's first

} // namespace

void DataFrameReceiver::append(QByteArray bytes) {
    if (m_buffer.isEmpty())
        m_buffer = std::move(bytes);
    else
        appendToBuffer(bytes);
    skip();
}

DataFrame DataFrameReceiver::takeFrame() {
    DataFrame frame;
    while (mayHoldFrame() && m_refusalCount < MaxRefusalsInARow) {
        switch (DataFrame::takeFirst(&m_buffer, m_maxDataLength, &frame)) {
        case DataFrame::Finding::Frame:
            m_searchedSize = 0;
            m_refusalCount = 0;
            return frame;
        case DataFrame::Finding::Incomplete:
            m_searchedSize = m_buffer.size();
            return frame;
        case DataFrame::Finding::InvalidLength:
        case DataFrame::Finding::WrongChecksum:
            m_searchedSize = 0;
            ++m_refusalCount;
        }
    }
    m_searchedSize = m_buffer.size();
    if (m_buffer.isEmpty())
        m_buffer = QByteArray(); // an idle peer keeps no memory
    return frame;
}

int DataFrameReceiver::nextDataLength() const {
    if (m_buffer.size() < DataFrame::HeaderSize || !m_buffer.startsWith(DataFrame::DataFrameSignature))
        return -1;
    return qFromLittleEndian<qint32>(m_buffer.constData() + sizeof(DataFrame::DataFrameSignature) - 1);
}

void DataFrameReceiver::refuseFrame() {
    qCritical() << "Invalid dataLength: " << nextDataLength();
    ++m_refusalCount;
    m_refusedSize = DataFrame::HeaderSize + nextDataLength();
    skip();
}

bool DataFrameReceiver::isHopeless() const {
    return m_refusalCount == MaxRefusalsInARow || m_searchedSize > DataFrame::HeaderSize + m_maxDataLength;
}

// Bytes that were searched in vain are not searched again with every few new ones.
bool DataFrameReceiver::mayHoldFrame() const {
    const QByteArrayView signature(DataFrame::DataFrameSignature);
    return m_buffer.startsWith(signature) ||
           m_buffer.indexOf(signature, std::max<qsizetype>(0, m_searchedSize - signature.size() + 1)) >= 0;
}

// Room for a large frame is made at once, not twice as much again and again. It costs nothing before the
// bytes come.
void DataFrameReceiver::appendToBuffer(const QByteArray& bytes) {
    const qsizetype frameSize = DataFrame::HeaderSize + std::min(nextDataLength(), m_maxDataLength);
    if (frameSize > ReadSize && m_buffer.capacity() < frameSize)
        m_buffer.reserve(frameSize + ReadSize);
    m_buffer += bytes;
}

void DataFrameReceiver::skip() {
    const qsizetype size = std::min(m_refusedSize, m_buffer.size());
    if (size == 0)
        return;
    m_refusedSize -= size;
    m_searchedSize = 0;
    m_buffer.remove(0, size);
}
