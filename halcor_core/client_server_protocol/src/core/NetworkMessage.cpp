#include "NetworkMessage.h"

#include "ByteArrayReader.h"
#include "ByteArrayWriter.h"
#include "DataFrame.h"
#include "MessageCatalogue.h"
#include "Request.h"
#include "Response.h"
#include "ZlibDeflater.h"
#include "ZlibInflater.h"

#include <QCryptographicHash>
#include <QDebug>

#include <mutex>

namespace client_server_protocol {

namespace {

constexpr quint16 CompressionMark = NetworkMessageType::NetworkMessageWithCompressedArgsDataMark;
constexpr qsizetype MaxUncompressedArgsSize = 256;

// Logs why a type has no operations.
const MessageOperations* findOperations(NetworkMessageType type) {
    if (const MessageOperations* operations = messageOperations(type))
        return operations;
    if (type == NetworkMessageType::Unknown || type == NetworkMessageType::Value(CompressionMark))
        qCritical().noquote() << type.name() << "is unexpected";
    else
        qCritical() << "Unhandled case:" << QString::number(type.value());
    return nullptr;
}

} // namespace

struct NetworkMessage::EncodedForms {
    std::once_flag isPlainMade;
    std::once_flag isCompressedMade;
    QByteArray plain;
    QByteArray compressed;
};

NetworkMessage::NetworkMessage(NetworkMessageType type, bool isNull)
    : m_type(type), m_isNull(isNull), m_encodedForms(std::make_shared<EncodedForms>()) {}

NetworkMessage::~NetworkMessage() = default;

QByteArray NetworkMessage::encode(bool isCompressed) const {
    const ArgList args = toArgs();
    ByteArrayWriter writer;
    if (isCompressed && args.data().size() > MaxUncompressedArgsSize && m_type.isCompressionWorthIt()) {
        writer.writeUInt16(CompressionMark);
        writer.writeUInt16(m_type.value());
        writer.writeByteArray(ZlibDeflater::compress(args.data()));
    } else {
        writer.writeUInt16(m_type.value());
        writer.writeByteArray(args.data());
    }
    return DataFrame(writer.data()).toByteArray();
}

const QByteArray& NetworkMessage::toFrame(bool isCompressionAllowed) const {
    EncodedForms& forms = *m_encodedForms;
    if (!isCompressionAllowed) {
        std::call_once(forms.isPlainMade, [&] { forms.plain = encode(false); });
        return forms.plain;
    }
    std::call_once(forms.isCompressedMade, [&] { forms.compressed = encode(true); });
    return forms.compressed;
}

QByteArray NetworkMessage::toByteArray(bool isCompressionAllowed) const {
    return toFrame(isCompressionAllowed).mid(DataFrame::HeaderSize);
}

NetworkMessage* NetworkMessage::createFromByteArray(const QByteArray& serializedNetworkMessage) {
    ByteArrayReader reader(&serializedNetworkMessage);
    quint16 typeValue = 0;
    bool isRead = reader.readUInt16(&typeValue);
    const bool isCompressed = isRead && typeValue == CompressionMark;
    if (isCompressed)
        isRead = reader.readUInt16(&typeValue);
    if (!isRead) {
        qCritical() << "Cannot read quint16 from serializedNetworkMessage";
        return nullptr;
    }

    const NetworkMessageType type = NetworkMessageType::fromInt(typeValue);
    if (type == NetworkMessageType::Unknown) {
        qCritical() << "Unexpected typeValue=" << typeValue;
        return nullptr;
    }
    const MessageOperations* operations = findOperations(type);
    if (!operations)
        return nullptr;

    const QByteArray argsData =
        isCompressed ? ZlibInflater::uncompress(reader.readRemaining()) : reader.readRemaining();
    ArgList args;
    if (!ArgList::fromByteArray(argsData, &args)) {
        qCritical() << "Cannot create args";
        return nullptr;
    }
    std::unique_ptr<NetworkMessage> message(operations->read(args));
    if (!message->isNull())
        return message.release();
    qCritical().noquote() << "Cannot create" << type.name() << "from QByteArray";
    return nullptr;
}

NetworkMessage* NetworkMessage::clone() const {
    const MessageOperations* operations = findOperations(m_type);
    return operations ? operations->copy(*this) : nullptr;
}

QSharedPointer<Response> NetworkMessage::createErrorResponse(const Request& request,
                                                             const ResponseError& error) {
    const MessageOperations* operations = refusalOperations(request.type());
    if (!operations)
        return QSharedPointer<Response>();
    return QSharedPointer<Response>(operations->createError(request.requestId(), error));
}

QByteArray NetworkMessage::userSessionIdHash(const QByteArray& userSessionId) {
    return QCryptographicHash::hash(userSessionId, QCryptographicHash::Sha1).first(16);
}

} // namespace client_server_protocol
