#include "HostileFrames.h"

#include "ArgList.h"
#include "ByteArrayWriter.h"
#include "DataFrame.h"
#include "MessageTable.h"
#include "core/NetworkMessageType.h"

#include <QMap>
#include <QRegularExpression>

using namespace Qt::StringLiterals;
using client_server_protocol::NetworkMessageType;

namespace {

constexpr qsizetype MaxFrameSize = 65'536;
// Of the inflated arguments: little enough to be printed, what strangers may send, and all that users may.
constexpr qsizetype Sizes[] = {4'000, 60'000, 32'000'000};

enum class Filling { Wrong, Empty, Long, Unknown, Deep };
const QMap<Filling, QString> fillings{{Filling::Wrong, u"wrong elements"_s},
                                      {Filling::Empty, u"empty records"_s},
                                      {Filling::Long, u"long values"_s},
                                      {Filling::Unknown, u"unknown numbers"_s},
                                      {Filling::Deep, u"deep lists"_s}};

// What lists and sets of records hold.
const QMap<QString, QString> records{
    {u"Attachment"_s, u":Int64:Int64:Int64:Int8:String:Int64:ByteArray:ByteArray:Int64:Int64"_s},
    {u"EntityPage"_s, u":Int64:Int64:ByteArray"_s},
    {u"Room"_s, u":Int64:Int8:String:ByteArray:Int64:Int64"_s},
    {u"TextMessage"_s, u":Int64:Int64:Int64:Int64:Int16:Int8:String:ByteArray:Int64:Int64"_s},
    {u"User"_s, u":Int64:String:String:Int8:Bool:ByteArray:Int64:Int64"_s},
    {u"UserSessionInfo"_s, u":ByteArray:Int64:UInt32:Int8"_s},
    {u"UserToImport"_s, u":String:String:Int8:Bool:ByteArray:Int64List:Int64List"_s},
    {u"UserToRoomRelation"_s, u":Int64:Int64:ByteArray"_s}};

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

QByteArray encode(const QString& elements, Filling filling, qsizetype size);

QByteArray fill(const QString& record, Filling filling, qsizetype size) {
    static const QByteArray emptyByteArray = QByteArray::fromHex("1800000000");
    static const QByteArray wrongElement = QByteArray::fromHex("0101");
    static const QByteArray propertiesWithUnknownNumber = QByteArray::fromHex("040100 1802000000 027f");
    switch (filling) {
    case Filling::Wrong:
        return repeated(wrongElement, size);
    case Filling::Empty:
        return repeated(emptyByteArray, size);
    case Filling::Long:
        return QByteArray(size, 'x');
    case Filling::Deep:
        return deepList(repeated(wrongElement, size));
    case Filling::Unknown:
        break;
    }
    if (record.endsWith("Map"_L1))
        return QByteArray(size, '\x7f');
    const QString elements = records.value(QString(record).remove("Set"_L1).remove("List"_L1));
    if (elements.isEmpty())
        return propertiesWithUnknownNumber;
    ArgList list;
    list.appendByteArray(encode(elements, filling, 0));
    return repeated(list.data(), size);
}

// The elements as the message table names them, with the size shared by those that can be long.
QByteArray encode(const QString& elements, Filling filling, qsizetype size) {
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
            args.appendInt16(1);
        else if (type == "UInt16"_L1)
            args.appendUInt16(1);
        else if (type == "Int32"_L1)
            args.appendInt32(1);
        else if (type == "UInt32"_L1)
            args.appendUInt32(1);
        else if (type == "Int64"_L1)
            args.appendInt64(1);
        else if (type == "Double"_L1)
            args.appendDouble(1);
        else if (type == "Size"_L1)
            args.appendSize(QSize(1, 1));
        else if (type == "String"_L1)
            args.appendString(QString(isLong ? share : 1, u'x'));
        else if (type == "StringList"_L1)
            args.appendStringList(QStringList(filling == Filling::Empty ? share / 4 : 1));
        else if (type == "Int16List"_L1)
            args.appendInt16List(QList<qint16>(isLong ? share / 2 : 1, 1));
        else if (type == "Int64List"_L1)
            args.appendInt64List(QList<qint64>(isLong ? share / 8 : 1, 1));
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
