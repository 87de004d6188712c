/*
 * Works out sizes by measuring an empty record once with the real serializer, then adding the
 * bytes of the parts whose length varies. Integers and enums take the same room in any record, so
 * the measured base covers them.
 */
#include "RecordSize.h"

#include "AttachmentSerializer.h"
#include "TextMessageSerializer.h"

namespace client_server_protocol {

namespace {

// Starts from one byte per UTF-16 unit, adds one from U+0080 and one more from U+0800. Surrogates
// skip the last step, so a pair makes 2 + 2 = 4 bytes, while the euro sign makes 1 + 1 + 1 = 3.
qsizetype utf8Size(QStringView text) {
    qsizetype size = text.size();
    for (const QChar character : text)
        size += (character >= u'\x80') + (character >= u'\x800' && !character.isSurrogate());
    return size;
}

template <class Serializer, class Record>
qsizetype elementSize(const Record& record) {
    // The record goes in as an element of a list, so the list's own overhead per element is
    // counted too.
    ArgList args;
    args.appendByteArray(Serializer::toByteArray(record));
    return args.data().size();
}

} // namespace

qsizetype RecordSize::of(const TextMessage& textMessage) {
    // Measured on the first call only.
    static const qsizetype sizeOfEmpty = elementSize<TextMessageSerializer>(TextMessage(
        0, 0, 0, 0, TextMessageType(), TextMarkupType(), QString(), TextMessageProperties(), 0, 0));
    const TextMessageProperties& properties = textMessage.properties();
    return sizeOfEmpty + utf8Size(textMessage.text()) +
           properties.textMessageReadTimestamps().entries().size() *
               qsizetype(sizeof(TextMessageReadTimestamps::Entry)) +
           properties.issueAssignees().size() * qsizetype(sizeof(qint64)) +
           properties.dateTimeDuration().toByteArray().size() +
           properties.textMessageUserReactions().toByteArray().size();
}

qsizetype RecordSize::of(const Attachment& attachment) {
    static const qsizetype sizeOfEmpty = elementSize<AttachmentSerializer>(Attachment(
        0, 0, 0, AttachmentState::Initial, QString(), 0, QByteArray(), AttachmentProperties(), 0, 0));
    return sizeOfEmpty + utf8Size(attachment.fileName()) + attachment.fileChecksum().size();
}

qsizetype RecordSize::of(QStringView text) {
    // A text has a four-byte length in front: "ab" takes 4 + 2 = 6.
    return qsizetype(sizeof(qint32)) + utf8Size(text);
}

} // namespace client_server_protocol
