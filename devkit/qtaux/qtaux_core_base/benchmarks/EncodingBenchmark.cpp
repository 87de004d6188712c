/*
 * Measures how fast lists are written, parsed, read and printed, and how fast frames are cut from
 * a receive buffer. Input is built before the timed loop, except in writeMessage, where building
 * is what is measured. Results go through DoNotOptimize, as the compiler could otherwise drop the
 * work.
 */
#include "ArgList.h"
#include "ArgMap.h"
#include "DataFrame.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace {

// Shaped like a created text message: ids, times, flags and a short text.
ArgList message() {
    // Ten elements in 147 bytes: for example, an Int64 takes 9, and the text takes 1 + 4 + 23 =
    // 28.
    ArgList list;
    list.appendInt32(1);
    for (const qint64 id : {qint64(17), qint64(23), qint64(42), qint64(1'700'000'000'000)})
        list.appendInt64(id);
    list.appendBool(false);
    list.appendInt8(2);
    list.appendString(u"Shall we meet at three?"_s);
    list.appendInt64List(QList<qint64>{3, 5, 8});
    list.appendByteArray(QByteArray(40, 'p'));
    return list;
}

void parse(benchmark::State& state, const ArgList& list) {
    // A reference is enough even for the temporary list of parseMessage(), which lives until this
    // call returns.
    const QByteArray& bytes = list.data();
    for (auto _ : state) {
        ArgList parsed;
        benchmark::DoNotOptimize(ArgList::fromByteArray(bytes, &parsed));
        benchmark::DoNotOptimize(parsed);
    }
    state.SetBytesProcessed(state.iterations() * bytes.size());
}

void parseMessage(benchmark::State& state) {
    parse(state, message());
}
BENCHMARK(parseMessage);

void writeMessage(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(message());
}
BENCHMARK(writeMessage);

void printMessage(benchmark::State& state) {
    const ArgList list = message();
    for (auto _ : state)
        benchmark::DoNotOptimize(list.toString());
}
BENCHMARK(printMessage);

// A line about a refused message costs no more than its length, whatever the message holds.
void printLineAboutDeepList(benchmark::State& state) {
    ArgList list;
    list.appendByteArray(QByteArray(1024 * 1024, 'x'));
    list.appendInt64List(QList<qint64>(100'000));
    // Each round wraps the list into another one, 60 levels in all, which stays below the 64 that
    // ArgList::fromByteArray() accepts.
    for (int depth = 0; depth < 60; ++depth) {
        ArgList outer;
        outer.appendArgList(list);
        list = outer;
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(list.toLogString(ArgList::Secrets::Shown));
}
BENCHMARK(printLineAboutDeepList);

// Parsing shares the byte array it is given, so this measures the check of one big element, while
// readMegabyteByteArray() copies the megabyte in each round.
void parseMegabyteByteArray(benchmark::State& state) {
    ArgList list;
    list.appendByteArray(QByteArray(1024 * 1024, 'x'));
    parse(state, list);
}
BENCHMARK(parseMegabyteByteArray);

void readMegabyteByteArray(benchmark::State& state) {
    ArgList list;
    list.appendByteArray(QByteArray(1024 * 1024, 'x'));
    for (auto _ : state) {
        QByteArray value;
        list.getByteArray(0, &value);
        benchmark::DoNotOptimize(value);
    }
    state.SetBytesProcessed(state.iterations() * list.data().size());
}
BENCHMARK(readMegabyteByteArray);

// A receive buffer of 1,000 frames, 10 MB in all.
void cutThousandFrames(benchmark::State& state) {
    const QByteArray frame = DataFrame(QByteArray(10'000, 'x')).toByteArray();
    const QByteArray stream = frame.repeated(1000);
    for (auto _ : state) {
        state.PauseTiming();
        // Copies the bytes while the clock stands. A plain copy of stream would share its data,
        // and the first change to buffer would then pay for the copying in the timed part.
        QByteArray buffer(stream.constData(), stream.size());
        state.ResumeTiming();
        int frames = 0;
        while (!DataFrame::readFrom(&buffer, 8 * 1024 * 1024).isNull())
            ++frames;
        // A count that is off would make the time meaningless, so it is reported as an error.
        if (frames != 1000)
            state.SkipWithError("frames are missing");
    }
    state.SetBytesProcessed(state.iterations() * stream.size());
}
BENCHMARK(cutThousandFrames)->Unit(benchmark::kMicrosecond);

} // namespace
