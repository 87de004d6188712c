/*
 * Converts the messages that page through and synchronise text messages to argument lists and
 * back. Macros generate most of the code, while the small codecs here pack comment counts, the
 * fetch direction and id maps. TextMessageBundleResponse has a hand-written reader and
 * TextMessagesResponse a hand-written writer, so each of them lists the macros for its other parts
 * instead of DEFINE_MESSAGE. The codecs report bad input by returning false.
 */
#include "AttachmentSerializer.h"
#include "NetworkMessageUtil.h"
#include "TextMessageSerializer.h"
#include "pagination/TextMessagesInRoomRequest.h"
#include "pagination/TextMessagesInRoomResponse.h"
#include "sync/LatestTextMessagesInRoomRequest.h"
#include "sync/LatestTextMessagesInRoomResponse.h"
#include "sync/TextMessageBundleRequest.h"
#include "sync/TextMessageBundleResponse.h"
#include "sync/TextMessageIdToLastModifiedRequest.h"
#include "sync/TextMessageIdToLastModifiedResponse.h"
#include "sync/TextMessagePagesRequest.h"
#include "sync/TextMessagePagesResponse.h"
#include "sync/TextMessageSummaryChecksumsRequest.h"
#include "sync/TextMessageSummaryChecksumsResponse.h"
#include "sync/TextMessagesRequest.h"
#include "sync/TextMessagesResponse.h"

namespace client_server_protocol {

// Must stand before the DEFINE_MESSAGE lines, because TextMessagesInRoomResponse uses it and its
// header only declares it.
class CommentCountSerializer {
public:
    static QByteArray toByteArray(const QMap<qint64, int>& counts) {
        ArgList args;
        args.appendInt32(int(counts.size()));
        for (auto it = counts.cbegin(); it != counts.cend(); ++it) {
            args.appendInt64(it.key());
            args.appendInt32(it.value());
        }
        return args.data();
    }

    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, int>* counts) {
        ArgList args;
        int size = 0;
        if (!ArgList::fromByteArray(bytes, &args) || !args.getInt32(0, &size) || size < 0)
            return false;
        // Entry i lies at 2 * i + 1 and 2 * i + 2, behind the size at 0: for i = 1 the id is at 3
        // and its count at 4. The 64-bit i keeps the product from overflowing an int. A failure
        // midway leaves the earlier entries in the map.
        for (qint64 i = 0; i < size; ++i) {
            qint64 textMessageId = 0;
            int count = 0;
            if (!args.getInt64(2 * i + 1, &textMessageId) || !args.getInt32(2 * i + 2, &count))
                return false;
            counts->insert(textMessageId, count);
        }
        return true;
    }
};

DEFINE_MESSAGE(TextMessagesInRoomRequest)
DEFINE_MESSAGE(TextMessagesInRoomResponse)
DEFINE_MESSAGE(LatestTextMessagesInRoomRequest)
DEFINE_MESSAGE(LatestTextMessagesInRoomResponse)
DEFINE_MESSAGE(TextMessageBundleRequest)
DEFINE_MESSAGE_WRITER(TextMessageBundleResponse)
DEFINE_MESSAGE_TEXT(TextMessageBundleResponse)
DEFINE_MESSAGE_OPERATIONS(TextMessageBundleResponse)
DEFINE_MESSAGE(TextMessageIdToLastModifiedRequest)
DEFINE_MESSAGE(TextMessageIdToLastModifiedResponse)
DEFINE_MESSAGE(TextMessagePagesRequest)
DEFINE_MESSAGE(TextMessagePagesResponse)
DEFINE_MESSAGE(TextMessageSummaryChecksumsRequest)
DEFINE_MESSAGE(TextMessageSummaryChecksumsResponse)
DEFINE_MESSAGE(TextMessagesRequest)
DEFINE_MESSAGE_READER(TextMessagesResponse)
DEFINE_MESSAGE_TEXT(TextMessagesResponse)
DEFINE_MESSAGE_OPERATIONS(TextMessagesResponse)

void FetchDirection::write(ArgList* args, MessageFetchDirection direction) {
    args->appendBool(direction == MessageFetchDirection::Next);
}

// Mirrors write, where true stands for Next. On failure the direction keeps its former value.
bool FetchDirection::read(const ArgList& args, qint64 index, MessageFetchDirection* direction) {
    bool isNext = false;
    if (!args.getBool(index, &isNext))
        return false;
    *direction = isNext ? MessageFetchDirection::Next : MessageFetchDirection::Previous;
    return true;
}

void FetchDirection::describe(ToStringHelper* text, const char* label, MessageFetchDirection direction) {
    text->append(label, direction == MessageFetchDirection::Next ? "Next" : "Previous");
}

void FlattenedIdMap::write(ArgList* args, const QMap<qint64, qint64>& map) {
    QList<qint64> list;
    for (auto it = map.cbegin(); it != map.cend(); ++it)
        list << it.key() << it.value();
    args->appendInt64List(list);
}

// The map {5: 100, 7: 200} travels as 5, 100, 7, 200. An odd length is refused since the last key
// would have no value, and a repeated key keeps its last value.
bool FlattenedIdMap::read(const ArgList& args, qint64 index, QMap<qint64, qint64>* map) {
    QList<qint64> list;
    if (!args.getInt64List(index, &list) || list.size() % 2 != 0)
        return false;
    for (qsizetype i = 0; i < list.size(); i += 2)
        map->insert(list.at(i), list.at(i + 1));
    return true;
}

void FlattenedIdMap::describe(ToStringHelper* text, const char* label, const QMap<qint64, qint64>& map) {
    QStringList entries;
    for (auto it = map.cbegin(); it != map.cend(); ++it)
        entries.append(QString::number(it.key()) + u'=' + QString::number(it.value()));
    text->append(label, QString(u'[' + entries.join(QStringLiteral(", ")) + u']'));
}

// A payload that is refused leaves only the line of its serializer.
TextMessageBundleResponse TextMessageBundleResponse::fromArgs(const ArgList& args) {
    TextMessageBundleResponse response;
    if (MessageLayout::read(args, &response))
        return response;
    // Missing elements are the one case that no serializer has seen, so it is logged here. The
    // caller gets a default-built response in both cases.
    if (!MessageLayout::hasAllElements<TextMessageBundleResponse>(args))
        readErrorLog(Q_FUNC_INFO) << "Wrong args:" << args.toLogString(ArgList::Secrets::Shown);
    return TextMessageBundleResponse();
}

ArgList TextMessagesResponse::toArgs() const {
    int sentCount = 0;
    ArgList args;
    args.appendInt32(requestId());
    // The order is fixed: request id, messages, then an empty array for the unused last element.
    // The serializer sets sentCount to the number of messages that fitted within MaxAnswerSize.
    args.appendByteArray(
        TextMessageSerializer::toByteArray(m_textMessages, MessageLimits::MaxAnswerSize, &sentCount));
    args.appendByteArray(QByteArray());
    // Messages left out cause a warning, not a failure: with 50 messages and a sentCount of 40, it
    // reports 10.
    if (sentCount < m_textMessages.size())
        qWarning() << m_textMessages.size() - sentCount
                   << "TextMessages were not serialized due to buffer overflow.";
    return args;
}

} // namespace client_server_protocol
