/*
 * Converts message properties to and from bytes by way of TextMessagePropertiesForm, and answers
 * questions about read times straight from the bytes. The three reading functions go through
 * withForm(), which hands their callback a form of the bytes and returns the callback's result.
 * Writing takes the opposite path: the parts are encoded one by one and then put into a form.
 */
#include "TextMessageProperties.h"

#include "LittleEndianList.h"
#include "TextMessagePropertiesForm.h"
#include "ToStringHelper.h"

namespace {

using Form = TextMessagePropertiesForm;

// Calls read with the form of the bytes, whichever way they are laid out.
template <class Read>
auto withForm(QByteArrayView bytes, Read read) {
    // Bytes that can be read as they stand are used in place, without a copy.
    if (const std::optional<Form> form = Form::read(bytes))
        return read(*form);
    // The normalized bytes need a name here because a form can hold views into them. They are gone
    // when this function returns, so a callback must return values of its own and no view taken
    // from the form.
    const QByteArray normalized = Form::normalized(bytes.toByteArray());
    // The result is used without a test: this relies on normalized() giving bytes that
    // Form::read() accepts, whatever came in.
    return read(*Form::read(normalized));
}

} // namespace

TextMessageProperties TextMessageProperties::fromByteArray(QByteArrayView bytes) {
    return withForm(bytes, [](const Form& form) {
        TextMessageProperties properties;
        properties.m_priority = TextMessagePriority::fromInt(form.priority);
        properties.m_lastEditedUtcMillis = form.lastEditedUtcMillis;
        properties.m_textMessageReadTimestamps =
            TextMessageReadTimestamps::fromByteArray(form.readTimestamps);
        properties.m_issueType = IssueType::fromInt(form.issueType);
        properties.m_issueStatus = IssueStatus::fromInt(form.issueStatus);
        properties.m_issueAssignees =
            FlatSet<qint64>(LittleEndianList::fromByteArray<qint64>(form.issueAssignees));
        properties.m_dateTimeDuration = DateTimeDuration::fromByteArray(form.dateTimeDuration);
        properties.m_repliedToTextMessageId = form.repliedToTextMessageId;
        // The form has the reactions as a view, so they are copied into a QByteArray for their
        // decoder.
        properties.m_textMessageUserReactions =
            TextMessageUserReactions::fromByteArray(form.userReactions.toByteArray());
        return properties;
    });
}

QByteArray TextMessageProperties::toByteArray() const {
    // The encoded parts must live until the form has been written out, since a form that holds
    // views does not keep their bytes alive.
    const QByteArray readTimestamps = m_textMessageReadTimestamps.toByteArray();
    const QByteArray issueAssignees = LittleEndianList::toByteArray(m_issueAssignees.list());
    const QByteArray dateTimeDuration = m_dateTimeDuration.toByteArray();
    const QByteArray userReactions = m_textMessageUserReactions.toByteArray();
    // Values are matched to the form by position. Issue type and issue status are both qint8 and
    // adjacent, so swapping them would compile and store each as the other.
    return Form{static_cast<qint8>(m_priority.value()),
                m_lastEditedUtcMillis,
                readTimestamps,
                static_cast<qint8>(m_issueType.value()),
                static_cast<qint8>(m_issueStatus.value()),
                issueAssignees,
                dateTimeDuration,
                m_repliedToTextMessageId,
                userReactions}
        .toByteArray();
}

// The other properties are not decoded, which spares building the sets, durations and reactions of
// a message.
TextMessageReadTimestamps TextMessageProperties::extractTextMessageReadTimestamps(QByteArrayView bytes) {
    return withForm(bytes, [](const Form& form) {
        return TextMessageReadTimestamps::fromByteArray(form.readTimestamps);
    });
}

// The search runs on the encoded entries. Bytes that Form::read() does not take directly are still
// copied and normalized by withForm() first.
bool TextMessageProperties::isReadBy(QByteArrayView bytes, qint64 userId) {
    return withForm(bytes, [userId](const Form& form) {
        return TextMessageReadTimestamps::contains(form.readTimestamps, userId);
    });
}

QString TextMessageProperties::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_priority.name()", m_priority)
        .append("m_lastEditedUtcMillis", m_lastEditedUtcMillis)
        .append("m_textMessageReadTimestamps", m_textMessageReadTimestamps)
        .append("m_issueType.name()", m_issueType)
        .append("m_issueStatus.name()", m_issueStatus)
        .append("m_issueAssignees", m_issueAssignees)
        .append("m_dateTimeDuration.toDebugString()", m_dateTimeDuration.toDebugString())
        .append("m_repliedToTextMessageId", m_repliedToTextMessageId)
        .toString();
}
