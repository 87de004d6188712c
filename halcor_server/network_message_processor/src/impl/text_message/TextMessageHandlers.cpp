/*
 * Answers the requests that create, delete and change text messages and those that store when they
 * were read. Most changes share one path: TextMessageChangeHandler loads the message, lets a
 * subclass alter that local copy, checks the result and only then hands it to the engine, so a
 * refused change is never stored. Requests that set a single property are aliases of one template;
 * the others override the hooks themselves. Read times go another way, in batches spread over
 * several turns of the event loop. The table at the end makes the handlers known to the rest of
 * the server.
 */
#include "Engine.h"
#include "EngineError.h"
#include "RequestHandlerFactory.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "core/MessageLimits.h"
#include "core/RecordSize.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"
#include "text_message/read_timestamps/SetTextMessagesReadTimestampsRequest.h"
#include "text_message/update/SetIssueAssigneesRequest.h"
#include "text_message/update/SetIssueStatusRequest.h"
#include "text_message/update/SetIssueTypeRequest.h"
#include "text_message/update/SetMeetingDateTimeDurationRequest.h"
#include "text_message/update/SetTextMessagePriorityRequest.h"
#include "text_message/update/SetTextMessageTypeRequest.h"
#include "text_message/update/SetTextMessageUserReactionRequest.h"
#include "text_message/update/UpdateTextMessageRequest.h"
#include "text_message/update/UpdateTextMessageResponse.h"

#include <QDateTime>
#include <QSet>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Nobody could fetch a longer one.
QString findLengthError(const TextMessage& textMessage) {
    // A message of exactly the limit still passes. The empty string means that nothing is wrong,
    // and callers test for it with isEmpty().
    return RecordSize::of(textMessage) > MessageLimits::MaxTextMessageSize ? u"The message is too long."_s
                                                                           : QString();
}

class CreateTextMessageRequestHandler : public Handler<CreateTextMessageRequest, CreateTextMessageResponse> {
    Response handle() override {
        // The properties arrive as bytes and are parsed here, so that the reactions can be taken
        // out before anything is measured or created.
        TextMessageProperties properties = TextMessageProperties::fromByteArray(m_request.properties());
        // Nobody has seen the message yet: reactions would be forged in other people's names.
        properties.setTextMessageUserReactions(TextMessageUserReactions());
        // The draft serves only for the length check and is then dropped. It has to be built from
        // the same values that createTextMessage() gets below, the cleaned properties included. A
        // field added to one call and not to the other would let the check measure a different
        // message from the one created.
        const TextMessage draft(-1, userId(), m_request.roomId(), m_request.parentTextMessageId(),
                                m_request.textMessageType(), m_request.textMarkupType(), m_request.text(),
                                properties, 0, 0);
        if (const QString error = findLengthError(draft); !error.isEmpty())
            return failure(error);
        return answer(engine()->textMessageEngine()->createTextMessage(
            userId(), m_request.roomId(), m_request.parentTextMessageId(), m_request.textMessageType(),
            m_request.textMarkupType(), m_request.text(), properties));
    }
};

class DeleteTextMessageRequestHandler : public Handler<DeleteTextMessageRequest, DeleteTextMessageResponse> {
    Response handle() override {
        // The answer is the same whether or not there was a message with this id.
        engine()->textMessageEngine()->deleteTextMessageByTextMessageId(m_request.textMessageId());
        return answer();
    }
};

// The error texts of some requests end without a full stop. They stay so: clients know them.
enum class FullStop : bool { No, Yes };

// Runs a change in a fixed order: find, change(), findError(), markAsChanged(), store. handle() is
// final, so subclasses can fill in the hooks but not skip the check. The hooks should work on the
// message they are given and leave the engine's data alone, because the change may still be
// refused after change() has run.
template <class RequestType, class ResponseType, FullStop fullStop>
class TextMessageChangeHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        // The base class depends on the template parameters, so its members are found only through
        // this->.
        TextMessageEngine* textMessageEngine = this->engine()->textMessageEngine();
        const qint64 textMessageId = this->m_request.textMessageId();
        TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(textMessageId);
        if (textMessage.isNull()) {
            QString errorText = EngineError::msgTextMessageNotFoundByTextMessageId(textMessageId);
            // chop(1) cuts off the last character, whatever it is. The text from EngineError must
            // therefore end with the full stop: "not found." becomes "not found".
            if (fullStop == FullStop::No)
                errorText.chop(1);
            return this->failure(errorText);
        }
        change(&textMessage);
        // The check follows the change because the outcome has to fit: even a short addition can
        // push a message that is nearly full over the limit.
        if (const QString error = findError(textMessage); !error.isEmpty())
            return this->failure(error);
        markAsChanged(&textMessage);
        textMessageEngine->updateTextMessage(textMessage);
        // The response types have different constructors. One that can be built from an int alone
        // is answered without arguments, the others get the message id. The choice is made at
        // compile time, so the branch not taken need not compile for that type.
        if constexpr (std::is_constructible_v<ResponseType, int>)
            return this->answer();
        else
            return this->answer(textMessageId);
    }

    virtual void change(TextMessage* textMessage) const = 0;
    // What is wrong with the changed message, or nothing.
    virtual QString findError(const TextMessage& textMessage) const { return findLengthError(textMessage); }
    // The default for a change that others should notice. A subclass with a quieter change
    // overrides it, as the one for reactions does.
    virtual void markAsChanged(TextMessage* textMessage) const { textMessage->makeUnread(this->userId()); }
};

// Both value and setValue are member function pointers: a getter of the request and a setter of
// TextMessageProperties. For SetIssueStatusRequest, change() amounts to
// mutableProperties().setIssueStatus(m_request.issueStatus()). Another request of this kind needs
// just an alias and an entry in the table. It must name FullStop::Yes if its error text is to keep
// the full stop, since No is the default.
template <class RequestType, class ResponseType, auto value, auto setValue, FullStop fullStop = FullStop::No>
class TextMessagePropertyHandler : public TextMessageChangeHandler<RequestType, ResponseType, fullStop> {
    void change(TextMessage* textMessage) const final {
        (textMessage->mutableProperties().*setValue)((this->m_request.*value)());
    }
};

using SetIssueAssigneesRequestHandler =
    TextMessagePropertyHandler<SetIssueAssigneesRequest, SetIssueAssigneesResponse,
                               &SetIssueAssigneesRequest::issueAssigneesUserIds,
                               &TextMessageProperties::setIssueAssignees, FullStop::Yes>;
using SetIssueStatusRequestHandler =
    TextMessagePropertyHandler<SetIssueStatusRequest, SetIssueStatusResponse,
                               &SetIssueStatusRequest::issueStatus, &TextMessageProperties::setIssueStatus>;
using SetIssueTypeRequestHandler =
    TextMessagePropertyHandler<SetIssueTypeRequest, SetIssueTypeResponse, &SetIssueTypeRequest::issueType,
                               &TextMessageProperties::setIssueType>;
using SetMeetingDateTimeDurationRequestHandler =
    TextMessagePropertyHandler<SetMeetingDateTimeDurationRequest, SetMeetingDateTimeDurationResponse,
                               &SetMeetingDateTimeDurationRequest::meetingDateTimeDuration,
                               &TextMessageProperties::setDateTimeDuration>;
using SetTextMessagePriorityRequestHandler =
    TextMessagePropertyHandler<SetTextMessagePriorityRequest, SetTextMessagePriorityResponse,
                               &SetTextMessagePriorityRequest::textMessagePriority,
                               &TextMessageProperties::setPriority>;

// A new type brings its starting values along. A meeting begins now and lasts 30 * 60 * 1000 =
// 1'800'000 milliseconds, and an issue is assigned to the requester alone. Other types leave the
// properties as they are, so values from an earlier type are not cleared.
class SetTextMessageTypeRequestHandler
    : public TextMessageChangeHandler<SetTextMessageTypeRequest, SetTextMessageTypeResponse, FullStop::No> {
    void change(TextMessage* textMessage) const override {
        constexpr qint64 HalfAnHourInMillis = 1'800'000;
        const TextMessageType& type = m_request.textMessageType();
        textMessage->setTextMessageType(type);
        TextMessageProperties& properties = textMessage->mutableProperties();
        if (type == TextMessageType::Meeting)
            properties.setDateTimeDuration(
                DateTimeDuration(QDateTime::currentMSecsSinceEpoch(), HalfAnHourInMillis));
        else if (type == TextMessageType::Issue)
            properties.setIssueAssignees({userId()});
    }
};

// A reaction is no news that everybody has to read.
class SetTextMessageUserReactionRequestHandler
    : public TextMessageChangeHandler<SetTextMessageUserReactionRequest, SetTextMessageUserReactionResponse,
                                      FullStop::Yes> {
    // The request supplies only the text of the reaction. The user comes from the handler, so a
    // request cannot name somebody else as the one who reacts.
    void change(TextMessage* textMessage) const override {
        textMessage->mutableProperties().mutableTextMessageUserReactions().toggleUserReaction(
            userId(), m_request.reactionUnicodeText());
    }
    // It would stay on other people's messages.
    QString findError(const TextMessage& textMessage) const override {
        // The reaction has a limit of its own, checked first, so its error is the one told when
        // the whole message is too long as well.
        return m_request.reactionUnicodeText().size() > MessageLimits::MaxNameLength
                   ? u"The reaction is too long."_s
                   : findLengthError(textMessage);
    }
    void markAsChanged(TextMessage* textMessage) const override {
        // Takes the place of makeUnread(), which is not called for a reaction. The modification
        // time still has to move, or the change would leave no trace in it.
        textMessage->setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
    }
};

// Replaces the content of a message while keeping what the editor does not own. The properties of
// the request are parsed into a separate object and copied one by one, never taken over as a
// whole. A property missing from the list below keeps its stored value, so a new editable one has
// to be added there.
class UpdateTextMessageRequestHandler
    : public TextMessageChangeHandler<UpdateTextMessageRequest, UpdateTextMessageResponse, FullStop::Yes> {
    void change(TextMessage* textMessage) const override {
        textMessage->setTextMessageType(m_request.textMessageType());
        textMessage->setTextMarkupType(m_request.textMarkupType());
        textMessage->setText(m_request.text());

        // The reactions are other people's and stay.
        const TextMessageProperties edited = TextMessageProperties::fromByteArray(m_request.properties());
        TextMessageProperties& properties = textMessage->mutableProperties();
        // The time of the edit is the server's own and is not read from the request.
        properties.setLastEditedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        properties.setDateTimeDuration(edited.dateTimeDuration());
        properties.setIssueType(edited.issueType());
        properties.setIssueStatus(edited.issueStatus());
        properties.setIssueAssignees(edited.issueAssignees());
        properties.setPriority(edited.priority());
        properties.setRepliedToTextMessageId(edited.repliedToTextMessageId());
    }
};

// Somebody who comes back from a holiday reads thousands at once. The others don't wait for all of them.
class SetTextMessagesReadTimestampsRequestHandler
    : public AsynchronousHandler<SetTextMessagesReadTimestampsRequest,
                                 SetTextMessagesReadTimestampsResponse> {
    static constexpr qsizetype MaxTextMessagesInOneTurn = 25; // thousands of people may have read each

    // The times are optional. Without any, each id gets the current time; otherwise there must be
    // exactly one for each id. Three ids with two times are answered at once, and nothing is
    // stored.
    void start() override {
        const qsizetype timeCount = m_request.readTimestamps().size();
        if (timeCount > 0 && timeCount != m_request.textMessageIds().size())
            return finalize(answer());
        // Both calls come before storeLatest(), which finalizes the request at once when a single
        // batch is enough.
        holdBackNextMessages();
        endWithConnection();
        m_remainingCount = m_request.textMessageIds().size();
        storeLatest();
    }

    // From the end: of an id's times the last one counts, however often a small request repeats it.
    void storeLatest() {
        constexpr qint64 EarliestUtcMillis = 1'658'610'000'000; // 2022-07-23 21:00:00
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        QMap<qint64, qint64> readTimes;
        // Ids 7, 8, 7 with times a, b, c are walked backwards: 7 gets c, 8 gets b, and the first 7
        // is skipped. The batch is full at 25 different ids, and a skipped duplicate takes no
        // place in it.
        while (m_remainingCount > 0 && readTimes.size() < MaxTextMessagesInOneTurn) {
            const qint64 textMessageId = m_request.textMessageIds().at(--m_remainingCount);
            // Looking into readTimes would not do: the same id may come up again in a later batch,
            // where an older entry would overwrite the one that counts.
            if (m_storedIds.contains(textMessageId))
                continue;
            m_storedIds.insert(textMessageId);
            // A time before the earliest one is raised to it and a time in the future is cut to
            // now. When the request has no times, value() falls back to now. qBound expects its
            // limits in order, so now must not lie before EarliestUtcMillis.
            readTimes.insert(
                textMessageId,
                qBound(EarliestUtcMillis, m_request.readTimestamps().value(m_remainingCount, now), now));
        }
        // With 60 different ids, three turns store 25, 25 and 10, and the third one answers. An
        // empty request passes an empty map and is answered in the first turn.
        engine()->textMessageEngine()->setTextMessageReadTimestamps(userId(), readTimes);
        if (m_remainingCount == 0)
            return finalize(answer());
        // A timer of 0 returns to the event loop first, so waiting events get their chance between
        // two batches. Calling storeLatest() directly would do all the work in one go.
        QTimer::singleShot(0, this, guarded([this] { storeLatest(); }));
    }

    // The ids below this index are still to be looked at. It is kept between the turns.
    qsizetype m_remainingCount = 0;
    // Every id handled so far, in all turns of this request.
    QSet<qint64> m_storedIds;
};

} // namespace

// A new handler must be listed here, or it does not get into the table.
HandlerTable textMessageHandlers() {
    return handlerTable<CreateTextMessageRequestHandler, DeleteTextMessageRequestHandler,
                        SetIssueAssigneesRequestHandler, SetIssueStatusRequestHandler,
                        SetIssueTypeRequestHandler, SetMeetingDateTimeDurationRequestHandler,
                        SetTextMessagePriorityRequestHandler, SetTextMessageTypeRequestHandler,
                        SetTextMessageUserReactionRequestHandler, SetTextMessagesReadTimestampsRequestHandler,
                        UpdateTextMessageRequestHandler>();
}

} // namespace network_message_processor_impl
