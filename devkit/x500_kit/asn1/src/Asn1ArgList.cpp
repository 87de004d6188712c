/*
 * Writes and reads elements made of a tag, a length and a content. A list keeps all its octets in
 * one array, with the offset where each element begins. Writers go through append(), which adds to
 * both; fromByteArray() finds the offsets in given octets by measuring one element after the
 * other. Nested elements are no objects of their own: their octets are copied in as content, and a
 * getter splits them again on demand, one level at a time.
 */
#include "Asn1ArgList.h"

#include "Asn1Length.h"

#include <QtEndian>

namespace {

// The getters compare class, form and number with these, so an octet string in constructed form,
// for instance, is refused.
constexpr Asn1Tag BooleanTag(Asn1Tag::Universal, Asn1Tag::Primitive, 1);
constexpr Asn1Tag IntegerTag(Asn1Tag::Universal, Asn1Tag::Primitive, 2);
constexpr Asn1Tag OctetStringTag(Asn1Tag::Universal, Asn1Tag::Primitive, 4);
constexpr Asn1Tag NullTag(Asn1Tag::Universal, Asn1Tag::Primitive, 5);
constexpr Asn1Tag EnumeratedTag(Asn1Tag::Universal, Asn1Tag::Primitive, 10);
constexpr Asn1Tag SequenceTag(Asn1Tag::Universal, Asn1Tag::Constructed, 16);
constexpr Asn1Tag SetTag(Asn1Tag::Universal, Asn1Tag::Constructed, 17);

// Two's complement in the fewest octets that keep the sign.
QByteArray toOctets(int value) {
    // In big-endian order the sign is in the first octet, whatever the order of the processor.
    const qint32 bigEndian = qToBigEndian(qint32(value));
    QByteArray octets(reinterpret_cast<const char*>(&bigEndian), sizeof bigEndian);
    const char sign = value < 0 ? '\xff' : '\0';
    // An octet may go only while the next one has the same top bit. 128 is 00 00 00 80 and ends as
    // 00 80, as 80 alone would mean -128; -129 ends as ff 7f.
    while (octets.size() > 1 && octets[0] == sign && (octets[1] & 0x80) == (sign & 0x80))
        octets.remove(0, 1);
    return octets;
}

} // namespace

void Asn1ArgList::append(const Asn1Tag& tag, const QByteArray& content) {
    // Taken before the data grows, the size is where the new element begins.
    m_offsets.append(m_data.size());
    m_data += tag.toByteArray() + Asn1Length::toByteArray(quint32(content.size())) + content;
}

void Asn1ArgList::appendNull() {
    append(NullTag, QByteArray());
}

void Asn1ArgList::appendBool(bool value) {
    // Any octet but 0 means true in the basic rules; the stricter distinguished ones demand ff.
    append(BooleanTag, QByteArray(1, value ? '\xff' : '\0'));
}

void Asn1ArgList::appendInteger(int value) {
    append(IntegerTag, toOctets(value));
}

void Asn1ArgList::appendEnumerated(int value) {
    append(EnumeratedTag, toOctets(value));
}

void Asn1ArgList::appendOctetString(const QString& text) {
    append(OctetStringTag, text.toUtf8());
}

void Asn1ArgList::appendOctetString(const QByteArray& bytes) {
    append(OctetStringTag, bytes);
}

void Asn1ArgList::appendSequence(const Asn1ArgList& elements) {
    // The elements already stand back to back with their headers, which is just what the content
    // has to be. An empty list gives an element of length 0.
    append(SequenceTag, elements.m_data);
}

void Asn1ArgList::appendSet(const Asn1ArgList& elements) {
    append(SetTag, elements.m_data);
}

void Asn1ArgList::appendSimpleChoice(int number, const QString& text) {
    // The context-specific tag takes the place of the octet string's own, so a reader has to know
    // from the number that this is text.
    append(Asn1Tag(Asn1Tag::ContextSpecific, Asn1Tag::Primitive, number), text.toUtf8());
}

void Asn1ArgList::appendSequenceChoice(int number, const Asn1ArgList& elements) {
    append(Asn1Tag(Asn1Tag::ContextSpecific, Asn1Tag::Constructed, number), elements.m_data);
}

// Reads the header from a view of its own, then adds the length to the octets the header took. The
// size is set as soon as the header is whole: 04 05 78 is incomplete, but its size is known to be
// 2 + 5 = 7. While the header itself is cut off, the size is left as it was.
Asn1ArgList::Result Asn1ArgList::measureFirst(QByteArrayView bytes, qsizetype* size) {
    QByteArrayView rest = bytes;
    // With fewer than two octets the tag may just be cut off. With two or more, no tag means a
    // number too large for Asn1Tag, and further octets would not help.
    if (Asn1Tag::takeFrom(&rest).isNull())
        return bytes.size() < 2 ? Result::Incomplete : Result::Unreadable;
    quint32 length = 0;
    const Asn1Length::Result result = Asn1Length::takeFrom(&rest, &length);
    if (result == Asn1Length::Result::Unsupported)
        return Result::Unreadable;
    if (result == Asn1Length::Result::Incomplete)
        return Result::Incomplete;
    *size = bytes.size() - rest.size() + length;
    return *size > bytes.size() ? Result::Incomplete : Result::Split;
}

bool Asn1ArgList::fromByteArray(const QByteArray& bytes, Asn1ArgList* list) {
    // Filled aside, so that the caller's list stays as it is when a later element turns out to be
    // broken. Nested contents aren't checked here, only when a getter splits them.
    Asn1ArgList result;
    qsizetype size = 0;
    // A header takes at least two octets, so the offset always moves on. No octets at all make an
    // empty list, not a failure.
    for (qsizetype offset = 0; offset < bytes.size(); offset += size) {
        if (measureFirst(QByteArrayView(bytes).sliced(offset), &size) != Result::Split)
            return false;
        result.m_offsets.append(offset);
    }
    result.m_data = bytes;
    *list = result;
    return true;
}

bool Asn1ArgList::getInteger(qsizetype index, int* value) const {
    return getNumber(index, IntegerTag, value);
}

bool Asn1ArgList::getEnumerated(qsizetype index, int* value) const {
    return getNumber(index, EnumeratedTag, value);
}

bool Asn1ArgList::getOctetString(qsizetype index, QString* text) const {
    QByteArray bytes;
    // Read into a variable of its own, so a failure leaves the text alone. Octets that aren't
    // UTF-8 don't fail; they become replacement characters.
    if (!getOctetString(index, &bytes))
        return false;
    *text = QString::fromUtf8(bytes);
    return true;
}

bool Asn1ArgList::getOctetString(qsizetype index, QByteArray* bytes) const {
    return getContent(index, OctetStringTag, bytes);
}

bool Asn1ArgList::getSequence(qsizetype index, Asn1ArgList* list) const {
    return getList(index, SequenceTag, list);
}

bool Asn1ArgList::getSet(qsizetype index, Asn1ArgList* list) const {
    return getList(index, SetTag, list);
}

bool Asn1ArgList::getElement(qsizetype index, Asn1Tag* tag, QByteArray* content) const {
    if (index < 0 || index >= m_offsets.size())
        return false;
    // An element ends where the next begins, and the last one with the data.
    const qsizetype end = index + 1 < m_offsets.size() ? m_offsets[index + 1] : m_data.size();
    QByteArrayView element = QByteArrayView(m_data).sliced(m_offsets[index], end - m_offsets[index]);
    quint32 length = 0;
    *tag = Asn1Tag::takeFrom(&element);
    // The result needs no look in a list from fromByteArray(), which has read the same header
    // before. The call is here to move the view on to the content.
    Asn1Length::takeFrom(&element, &length);
    *content = element.toByteArray();
    return true;
}

bool Asn1ArgList::getContent(qsizetype index, const Asn1Tag& tag, QByteArray* content) const {
    Asn1Tag found;
    QByteArray bytes;
    // The content is handed over only after the tag has matched, so the caller's variable survives
    // a failure.
    if (!getElement(index, &found, &bytes) || !(found == tag))
        return false;
    *content = bytes;
    return true;
}

// The numbers that peers send are never negative, and some leave out the octet that would say so.
bool Asn1ArgList::getNumber(qsizetype index, const Asn1Tag& tag, int* value) const {
    QByteArray octets;
    // Without octets there is no number, and more than four would push the first ones out of the
    // 32 bits.
    if (!getContent(index, tag, &octets) || octets.isEmpty() || octets.size() > qsizetype(sizeof(quint32)))
        return false;
    quint32 number = 0;
    // The octets 01 2c give 1 * 256 + 44 = 300. A single ff gives 255, not -1, and a leading 00
    // changes nothing.
    for (const char octet : octets)
        number = number << 8 | quint8(octet);
    *value = int(number);
    return true;
}

bool Asn1ArgList::getList(qsizetype index, const Asn1Tag& tag, Asn1ArgList* list) const {
    QByteArray content;
    // Both steps have to succeed: the right tag, and a content that consists of whole elements.
    return getContent(index, tag, &content) && fromByteArray(content, list);
}
