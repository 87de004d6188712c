/*
 * Cuts the received stream into LDAP messages. Bytes collect in one buffer, whose first
 * m_measuredSize bytes are known to be whole envelopes; takeFrame() extends that part and hands
 * out one envelope a call.
 */
#include "LdapFrameReader.h"

#include "Asn1ArgList.h"

namespace ldap_impl {

namespace {

constexpr char EnvelopeSignature = 0x30;
constexpr qsizetype MaxGarbageSize = 1024;
constexpr qsizetype MaxElementSize = 64 * 1024 * 1024; // no entry is near it, whatever pictures it has

} // namespace

void LdapFrameReader::clear() {
    *this = LdapFrameReader();
}

std::optional<QByteArray> LdapFrameReader::takeFrame() {
    // Only here may the buffer start with something other than an envelope.
    if (m_measuredSize == 0)
        dropGarbage();

    // Thousands of entries arrive in a row: what was measured is not measured again.
    while (m_measuredSize < m_buffer.size()) {
        // Envelopes of 20 and 30 bytes bring the measured size to 20, then 50. Taking the first
        // leaves 30 of 30, so the next call skips this loop.
        qsizetype size = 0;
        const auto result = Asn1ArgList::measureFirst(QByteArrayView(m_buffer).sliced(m_measuredSize), &size);
        m_isBroken = result == Asn1ArgList::Result::Unreadable || size > MaxElementSize;
        if (m_isBroken || result != Asn1ArgList::Result::Split)
            return std::nullopt;
        m_measuredSize += size;
    }
    if (m_buffer.isEmpty())
        return std::nullopt;

    qsizetype size = 0;
    Asn1ArgList::measureFirst(m_buffer, &size);
    Asn1ArgList envelope;
    Asn1ArgList::fromByteArray(m_buffer.first(size), &envelope);
    m_buffer.remove(0, size);
    // Must shrink together with the buffer.
    m_measuredSize -= size;
    Asn1Tag tag;
    QByteArray content;
    envelope.getElement(0, &tag, &content);
    return content;
}

void LdapFrameReader::dropGarbage() {
    const qsizetype start = m_buffer.indexOf(EnvelopeSignature);
    if (start >= 0)
        m_buffer.remove(0, start);
    else if (m_buffer.size() > MaxGarbageSize)
        m_buffer.clear();
}

} // namespace ldap_impl
