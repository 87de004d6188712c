#include "HostileFrames.h"

#include "ArgList.h"
#include "ByteArrayWriter.h"
#include "DataFrame.h"
#include "MessageTable.h"
#include "core/MessageLimits.h"
#include "core/NetworkMessageType.h"

#include <QMap>
#include <QRegularExpression>

#include <numeric>

using namespace Qt::StringLiterals;
using client_server_protocol::MessageLimits;
using client_server_protocol::NetworkMessageType;

namespace {

constexpr qsizetype MaxFrameSize = 65'536;
// Of what fills the inflated arguments: little enough to be printed, what strangers may send, and all that
// users may.
constexpr qsizetype Sizes[] = {4'000, 60'000, MessageLimits::maxArgsSize(MaxFrameSize) - 10'000};

enum class Filling { Wrong, Empty, Long, Unknown, Different, Deep };
const QMap<Filling, QString> fillings{{Filling::Wrong, u"wrong elements"_s},
                                      {Filling::Empty, u"empty records"_s},
                                      {Filling::Long, u"long values"_s},
                                      {Filling::Unknown, u"unknown numbers"_s},
                                      {Filling::Different, u"different numbers"_s},
                                      {Filling::Deep, u"deep lists"_s}};

// What the records hold, in the notation of the message table. Those that are missing are maps of properties.
const QMap<QString, QString> records{
    {u"Attachment"_s, u":Int64:Int64:Int64:Int8:String:Int64:ByteArray:ByteArray<Properties>:Int64:Int64"_s},
    {u"DirectoryServerOptions"_s,
     u":Bool:String:UInt16:Bool:String:String:String:String:Bool:Int64:ByteArray"_s},
    {u"EntityPage"_s, u":Int64:Int64:ByteArray"_s},
    {u"HalcorVideoFrame"_s, u":Int8:ByteArray:Int32:Bool:Int64:Int64:Int64:Size:ByteArray"_s},
    {u"IdToBytesMap"_s, u":Int64:ByteArray"_s},
    {u"ResponseError"_s, u":Bool:String"_s},
    {u"Room"_s, u":Int64:Int8:String:ByteArray<Properties>:Int64:Int64"_s},
    {u"RoomPicture"_s, u":Int64:ByteArray:ByteArray<Properties>:Int64:Int64"_s},
    {u"ServerPushNotificationOptions"_s, u":Bool:Bool:Bool:Bool:ByteArray:ByteArray"_s},
    {u"SmtpServerOptions"_s, u":String:UInt16:String:String:String:String:Bool:Bool"_s},
    {u"SvcVideoFrame"_s, u":Int32:Bool:Int32:Size:Int32:ByteArray:Size"_s},
    {u"TextMessage"_s, u":Int64:Int64:Int64:Int64:Int16:Int8:String:ByteArray<Properties>:Int64:Int64"_s},
    {u"User"_s, u":Int64:String:String:Int8:Bool:ByteArray<Properties>:Int64:Int64"_s},
    {u"UserPicture"_s, u":Int64:ByteArray:ByteArray<Properties>:Int64:Int64"_s},
    {u"UserPushNotificationOptions"_s, u":Bool:Int8List"_s},
    {u"UserSessionInfo"_s, u":ByteArray:Int64:UInt32:Int8"_s},
    {u"UserToImport"_s, u":String:String:Int8:Bool:ByteArray<Properties>:Int64List:Int64List"_s},
    {u"UserToRoomRelation"_s, u":Int64:Int64:ByteArray<Properties>"_s},
    {u"UsersToRoomsChart"_s,
     u":Int64:ByteArray<IdToTimeMap>:ByteArray<IdToTimeMap>:ByteArray<UserToRoomRelationSet>"_s}};

QByteArray repeated(const QByteArray& bytes, qsizetype size) {
    return bytes.repeated(qMax(size / bytes.size(), 1));
}

QByteArray deepList(const QByteArray& bytes) {
    QByteArray list = bytes;
    for (int depth = 0; depth < 60; ++depth) {
        ArgList outer;
        outer.appendByteArray(list);
        list = outer.data();
        list[0] = ArgType::ArgList;
    }
    return list;
}

// Downwards, because lists that are in order already cost least.
QList<qint64> differentNumbers(qsizetype count) {
    QList<qint64> numbers(count);
    std::iota(numbers.rbegin(), numbers.rend(), 1);
    return numbers;
}

QByteArray inARow(const QList<qint64>& numbers) {
    ByteArrayWriter writer;
    for (const qint64 number : numbers)
        writer.writeInt64(number);
    return writer.data();
}

// Numbers in a row, without elements.
bool isPacked(const QString& record) {
    static const QStringList packed{u"HalcorAudioFrame"_s, u"IdToTimeMap"_s,   u"OldHalcorAudioFrame"_s,
                                    u"PackedIds"_s,        u"PingScoreList"_s, u"PresenceStatusMap"_s};
    return packed.contains(record);
}

QByteArray encode(const QString& elements, Filling filling, qsizetype size, qint64 number = 1);

// Every number that may be a key has a value of every type.
QByteArray properties(Filling filling, qsizetype size) {
    static const QStringList types{u":Int8"_s,      u":String"_s,    u":StringList"_s,
                                   u":Int64List"_s, u":ByteArray"_s, u":ByteArray<PackedIds>"_s};
    constexpr qint16 keyCount = 16;
    ArgList args;
    for (const QString& type : types) {
        for (qint16 key = 1; key <= keyCount; ++key) {
            args.appendInt16(key);
            args.appendByteArray(encode(type, filling, size / keyCount / types.size()));
        }
    }
    return args.data();
}

QByteArray listOf(const QString& record, Filling filling, qsizetype size) {
    const auto element = [&](qsizetype size, qint64 number) {
        ArgList list;
        list.appendByteArray(encode(records.value(record), filling, size, number));
        return list.data();
    };
    if (filling == Filling::Long)
        return element(size, 1);
    if (filling == Filling::Unknown)
        return repeated(element(0, 1), size);
    QByteArray list;
    for (qint64 number = size; list.size() < size; --number)
        list += element(0, number);
    return list;
}

QByteArray fill(const QString& record, Filling filling, qsizetype size) {
    static const QByteArray emptyByteArray = QByteArray::fromHex("1800000000");
    static const QByteArray wrongElement = QByteArray::fromHex("0101");
    const QString listedRecord = QString(record).remove("Set"_L1).remove("List"_L1);
    if (filling == Filling::Wrong)
        return repeated(wrongElement, size);
    if (filling == Filling::Deep)
        return deepList(repeated(wrongElement, size));
    if (isPacked(record))
        return filling == Filling::Different ? inARow(differentNumbers(size / 8)) : QByteArray(size, '\x7f');
    if (filling == Filling::Empty)
        return repeated(emptyByteArray, size);
    if (record.isEmpty())
        return QByteArray(size, 'x');
    if (record != listedRecord && records.contains(listedRecord))
        return listOf(listedRecord, filling, size);
    return records.contains(record) ? encode(records.value(record), filling, size)
                                    : properties(filling, size);
}

// The elements as the message table names them, with the size shared by those that can be long.
QByteArray encode(const QString& elements, Filling filling, qsizetype size, qint64 number) {
    static const QRegularExpression element(u":(\\w+)(?:<(\\w*)>)?"_s);
    const qsizetype share =
        size / qMax(elements.count("String"_L1) + elements.count("Array"_L1) + elements.count("List"_L1), 1);
    const bool isLong = filling == Filling::Long;
    ArgList args;
    for (const QRegularExpressionMatch& match : element.globalMatch(elements)) {
        const QString type = match.captured(1);
        if (type == "Bool"_L1)
            args.appendBool(true);
        else if (type == "Int8"_L1)
            args.appendInt8(filling == Filling::Unknown ? 127 : 1);
        else if (type == "Int16"_L1)
            args.appendInt16(filling == Filling::Unknown ? 127 : 1);
        else if (type == "UInt16"_L1)
            args.appendUInt16(1);
        else if (type == "Int32"_L1)
            args.appendInt32(1);
        else if (type == "UInt32"_L1)
            args.appendUInt32(1);
        else if (type == "Int64"_L1)
            args.appendInt64(number);
        else if (type == "Double"_L1)
            args.appendDouble(1);
        else if (type == "Size"_L1)
            args.appendSize(QSize(1, 1));
        else if (type == "String"_L1)
            args.appendString(QString(isLong ? share : 1, u'x'));
        else if (type == "StringList"_L1)
            args.appendStringList(QStringList(filling == Filling::Empty ? share / 4 : 1));
        else if (type == "Int8List"_L1)
            args.appendInt8List(QList<qint8>(share, 127));
        else if (type == "Int16List"_L1)
            args.appendInt16List(QList<qint16>(share / 2, 1));
        else if (type == "Int64List"_L1)
            args.appendInt64List(filling == Filling::Different ? differentNumbers(share / 8)
                                                               : QList<qint64>(isLong ? share / 8 : 1, 1));
        else
            args.appendByteArray(fill(match.captured(2), filling, share));
    }
    return args.data();
}

QByteArray frame(quint16 messageType, const QByteArray& args) {
    ByteArrayWriter writer;
    writer.writeUInt16(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark);
    writer.writeUInt16(messageType);
    writer.writeByteArray(qCompress(args));
    // The more bytes come, the more may be in them.
    constexpr qsizetype maxPayloadSize = MaxFrameSize - DataFrame::HeaderSize;
    writer.writeByteArray(QByteArray(qMax(maxPayloadSize - writer.data().size(), 0), '\0'));
    return DataFrame(writer.data()).toByteArray();
}

struct Message {
    quint16 type;
    QString elements;
};

const QMap<QString, Message>& messages() {
    static const QMap<QString, Message> map = [] {
        static const QRegularExpression row(u"^(\\d+) (\\w+)((?:.|\\n )*)"_s,
                                            QRegularExpression::MultilineOption);
        QMap<QString, Message> map;
        for (const QRegularExpressionMatch& match : row.globalMatch(QString::fromLatin1(messageTable)))
            map.insert(match.captured(2), {match.captured(1).toUShort(), match.captured(3)});
        return map;
    }();
    return map;
}

} // namespace

QStringList HostileFrames::messageNames() {
    return messages().keys();
}

QList<HostileFrames::Frame> HostileFrames::framesOf(const QString& messageName) {
    const Message message = messages().value(messageName);
    QList<Frame> frames;
    const auto add = [&](const QString& description, qsizetype size, const auto& makeArgs) {
        QByteArray bytes = frame(message.type, makeArgs(size));
        for (; bytes.size() > MaxFrameSize; bytes = frame(message.type, makeArgs(size)))
            size /= 2;
        frames.append({u"%1, %2 bytes"_s.arg(description).arg(size), bytes});
    };
    for (const qsizetype size : Sizes) {
        for (auto it = fillings.cbegin(); it != fillings.cend(); ++it)
            add(it.value(), size, [&](qsizetype size) { return encode(message.elements, it.key(), size); });
        for (const Filling filling : {Filling::Wrong, Filling::Deep})
            add("nothing but "_L1 + fillings.value(filling), size,
                [&](qsizetype size) { return fill(QString(), filling, size); });
        add(u"repeated elements"_s, size, [&](qsizetype size) {
            return repeated(encode(message.elements + ":Int8"_L1, Filling::Unknown, 0), size);
        });
    }
    return frames;
}
