#include "DataFrame.h"
#include "core/NetworkMessage.h"

#include <cstdlib>
#include <memory>

using namespace client_server_protocol;

namespace {

void readFrames(QByteArray buffer) {
    qsizetype size = 0;
    do {
        size = buffer.size();
        DataFrame::readFrom(&buffer, 1024);
    } while (buffer.size() < size);
}

// What the server has read, it can log and send on, and the receiver can read it.
void readMessage(const QByteArray& bytes) {
    const std::unique_ptr<NetworkMessage> message(NetworkMessage::createFromByteArray(bytes));
    if (!message)
        return;
    message->toString();
    const std::unique_ptr<NetworkMessage> copy(
        NetworkMessage::createFromByteArray(message->toByteArray(true)));
    if (!copy || copy->type().value() != message->type().value())
        std::abort();
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) {});
    return 0;
}

// The first byte chooses, for no random bytes get past the checksum of a frame.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, size_t size) {
    if (size == 0)
        return 0;
    const QByteArray bytes(reinterpret_cast<const char*>(data) + 1, qsizetype(size) - 1);
    if (data[0] % 8 == 0)
        readFrames(bytes);
    else
        readMessage(bytes);
    return 0;
}
