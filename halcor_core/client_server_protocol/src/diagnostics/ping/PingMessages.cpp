/*
 * Supplies the function bodies of the ping messages and the two hand-written encodings of their
 * maps. Scores are packed into a single byte array, whereas ping times are spread over the
 * argument list, two elements per entry. Each write() fixes the layout that the read() after it
 * relies on.
 */
#include "ByteArrayReader.h"
#include "ByteArrayWriter.h"
#include "PingScoresRequest.h"
#include "PingScoresResponse.h"
#include "PingTimesRequest.h"
#include "PingTimesResponse.h"
#include "TcpPingRequest.h"
#include "TcpPingResponse.h"
#include "UdpPingRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(PingScoresRequest)
DEFINE_MESSAGE(PingScoresResponse)
DEFINE_MESSAGE(PingTimesRequest)
DEFINE_MESSAGE(PingTimesResponse)
DEFINE_MESSAGE(TcpPingRequest)
DEFINE_MESSAGE(TcpPingResponse)
DEFINE_MESSAGE(UdpPingRequest)
DEFINE_MESSAGE(UdpPingResponse)

void PingScoreList::write(ArgList* args, const Value& scores) {
    // An entry takes 8 + 2 + 2 = 12 bytes, with no count in front; the reader derives it from the
    // length. An empty map gives an empty array.
    ByteArrayWriter writer;
    for (auto it = scores.cbegin(); it != scores.cend(); ++it) {
        writer.writeInt64(it.key());
        writer.writeInt16(it->latencyInMillis());
        writer.writeInt16(it->jitterInMillis());
    }
    args->appendByteArray(writer.data());
}

bool PingScoreList::read(const ArgList& args, qint64 index, Value* scores) {
    // Must equal what write() puts out for one entry.
    constexpr qint64 entrySize = 12;
    QByteArray bytes;
    if (!args.getByteArray(index, &bytes))
        return false;
    ByteArrayReader reader(&bytes);
    // Left-over bytes that do not fill an entry are ignored: 30 bytes give two entries and 6
    // unused ones.
    while (reader.bytesLeft() >= entrySize) {
        const qint64 userId = reader.readInt64();
        const qint16 latency = reader.readInt16();
        const qint16 jitter = reader.readInt16();
        // The multimap keeps several scores under one user id.
        scores->insert(userId, PingScore(latency, jitter));
    }
    return true;
}

void PingScoreList::describe(ToStringHelper* text, const char*, const Value& scores) {
    // The passed label goes unused; each score is labelled with its user id.
    for (auto it = scores.cbegin(); it != scores.cend(); ++it)
        text->append(QString::number(it.key()), it.value());
}

void PingTimesElements::write(ArgList* args, const PingTimes& times) {
    for (auto it = times.cbegin(); it != times.cend(); ++it) {
        // No count is written, so this field has to be the last one of its message.
        args->appendInt64(it.key());
        args->appendInt16List(it.value());
    }
}

bool PingTimesElements::read(const ArgList& args, qint64 index, PingTimes* times) {
    // Takes everything from index on: with index 2 and six elements, the pairs are 2 and 3, then 4
    // and 5.
    for (; index < args.size(); index += 2) {
        qint64 userId = 0;
        QList<qint16> roundTripTimes;
        // The results of both getters are ignored, so one bad element does not reject the whole
        // list.
        args.getInt64(index, &userId);
        args.getInt16List(index + 1, &roundTripTimes);
        times->insert(userId, roundTripTimes);
    }
    return true;
}

} // namespace client_server_protocol
