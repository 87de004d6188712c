/*
 * Turns records, and lists or sets of them, into bytes and back, guided by a list of Field types.
 * RecordLayout handles the fields; the template here adds null records, containers and the choice
 * of logging failed reads. Its container overloads call those for a single record once per
 * element, inside an ArgList.
 */
#pragma once

#include "ReadErrorLog.h"
#include "RecordLayout.h"

namespace client_server_protocol {

using namespace wire;

// Silent keeps the layout errors of single records out of the log; the container reader still logs
// its own.
enum class ReadErrors { Logged, Silent };

// The byte form of a record inside a message. A null record takes no bytes.
template <ReadErrors readErrors, class Record, class... Fields>
class BasicRecordSerializer {
public:
    static QByteArray toByteArray(const Record& record) {
        return record.isNull() ? QByteArray() : Layout::toArgs(record).data();
    }

    static bool fromByteArray(const QByteArray& bytes, Record* record) {
        // Mirrors the writer: no bytes mean a null record, so this succeeds and resets the output.
        if (bytes.isEmpty()) {
            *record = Record();
            return true;
        }
        const QString errorText = Layout::fromByteArray(bytes, record);
        if (readErrors == ReadErrors::Logged && !errorText.isEmpty())
            ReadErrorLog::critical<Record>(errorText);
        return errorText.isEmpty();
    }

    // Lists and sets of records: one byte array element each, in their order.
    template <class Container>
    requires std::same_as<typename Container::value_type, Record>
    static QByteArray toByteArray(const Container& records) {
        ArgList args;
        // A null record still adds an element, an empty one, and so keeps its place.
        for (const Record& record : records)
            args.appendByteArray(toByteArray(record));
        return args.data();
    }

    // Container must be constructible from a QList of records. One unreadable element fails the
    // whole read, and records then stays as it was.
    template <class Container>
    requires std::same_as<typename Container::value_type, Record>
    static bool fromByteArray(const QByteArray& bytes, Container* records) {
        ArgList args;
        if (!ArgList::fromByteArray(bytes, &args)) {
            ReadErrorLog::critical<Container>(QStringLiteral("Cannot create ArgList from QByteArray"));
            return false;
        }
        QList<Record> list;
        for (qint64 i = 0; i < args.size(); ++i) {
            QByteArray recordBytes;
            if (!args.getByteArray(i, &recordBytes)) {
                ReadErrorLog::critical<Container>(readErrorText(ArgType::ByteArray, i));
                return false;
            }
            Record record;
            // The inner call has logged this already, unless the serializer is Silent.
            if (!fromByteArray(recordBytes, &record))
                return false;
            list.append(record);
        }
        *records = Container(list);
        return true;
    }

private:
    using Layout = RecordLayout<Record, Fields...>;
};

template <class Record, class... Fields>
using RecordSerializer = BasicRecordSerializer<ReadErrors::Logged, Record, Fields...>;

} // namespace client_server_protocol
