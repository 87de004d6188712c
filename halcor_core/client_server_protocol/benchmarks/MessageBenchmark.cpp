#include "text_message/create/TextMessageCreatedEvent.h"

#include <benchmark/benchmark.h>

#include <QSet>

using namespace client_server_protocol;

namespace {

TextMessageCreatedEvent newEvent() {
    const QString text = QStringLiteral("Shall we meet at three? ").repeated(50);
    return TextMessageCreatedEvent(TextMessage(1, 2, 3, 0, TextMessageType(), TextMarkupType(), text,
                                               TextMessageProperties(), 1'700'000'000'000,
                                               1'700'000'000'000));
}

// Every connection holds a copy of the message until it has written it. The encodings
// stay one however many connections there are, and the time grows by the copies only.
void sendOneEvent(benchmark::State& state) {
    QSet<const char*> frames;
    for (auto _ : state) {
        const TextMessageCreatedEvent event = newEvent();
        frames.clear();
        for (int i = 0; i < state.range(0); ++i) {
            const std::unique_ptr<NetworkMessage> copy(event.clone());
            frames.insert(copy->toFrame(true).constData());
        }
    }
    state.counters["encodings"] = double(frames.size());
}
BENCHMARK(sendOneEvent)->ArgName("connections")->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);

void readMessage(benchmark::State& state) {
    const QByteArray bytes = newEvent().toByteArray(false);
    for (auto _ : state)
        delete NetworkMessage::createFromByteArray(bytes);
}
BENCHMARK(readMessage);

} // namespace
