#include "NetworkMessage.h"

#include "ByteArrayReader.h"
#include "DataFrame.h"
#include "MessageCatalogue.h"
#include "ReadErrorLog.h"
#include "Request.h"
#include "Response.h"
#include "ZlibDeflater.h"
#include "ZlibInflater.h"

#include <QCryptographicHash>
#include <QtEndian>

#include <atomic>

using namespace Qt::StringLiterals;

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
    ~EncodedForms() {
        delete plain;
        delete compressed;
    }

    std::atomic<const QByteArray*> plain = nullptr;
    std::atomic<const QByteArray*> compressed = nullptr;
};

NetworkMessage::NetworkMessage(NetworkMessageType type, bool isNull)
    : m_type(type), m_isNull(isNull), m_encodedForms(std::make_shared<EncodedForms>()) {}

NetworkMessage::~NetworkMessage() = default;

QDebug NetworkMessage::readErrorLog(const char* function) {
    return QMessageLogger(__FILE__, __LINE__, function).critical();
}

QString NetworkMessage::toLogString() const {
    if (m_receivedArgsSize <= MessageLimits::MaxPrintedArgsSize)
        return toString();
    return u"%1[%2 bytes]"_s.arg(m_type.name()).arg(m_receivedArgsSize);
}

QByteArray NetworkMessage::encode(bool isCompressed) const {
    const ArgList args = toArgs();
    const auto appendUInt16 = [](QByteArray* frame, quint16 value) {
        const quint16 bytes = qToLittleEndian(value);
        frame->append(reinterpret_cast<const char*>(&bytes), sizeof(bytes));
    };
    // Written in one place: a chunk of a file has megabytes.
    QByteArray frame;
    frame.reserve(DataFrame::HeaderSize + qsizetype(sizeof(quint16)) + args.data().size());
    frame.resize(DataFrame::HeaderSize);
    if (isCompressed && args.data().size() > MaxUncompressedArgsSize && m_type.isCompressionWorthIt()) {
        appendUInt16(&frame, CompressionMark);
        appendUInt16(&frame, m_type.value());
        ZlibDeflater::append(&frame, args.data(),
                             m_type.isMostlyCompressed() ? ZlibDeflater::Method::Store
                                                         : ZlibDeflater::Method::Deflate);
        if (frame.capacity() > 2 * frame.size())
            frame.squeeze(); // it may wait for a slow client
    } else {
        appendUInt16(&frame, m_type.value());
        frame.append(args.data());
    }
    DataFrame::writeHeader(&frame);
    return frame;
}

// Threads that need it at the same moment each make one and keep the first: that costs less than putting
// the others to sleep.
const QByteArray& NetworkMessage::toFrame(bool isCompressionAllowed) const {
    std::atomic<const QByteArray*>& kept =
        isCompressionAllowed ? m_encodedForms->compressed : m_encodedForms->plain;
    const QByteArray* frame = kept.load(std::memory_order_acquire);
    if (frame)
        return *frame;
    auto made = std::make_unique<const QByteArray>(encode(isCompressionAllowed));
    if (kept.compare_exchange_strong(frame, made.get(), std::memory_order_acq_rel))
        return *made.release();
    return *frame;
}

QByteArray NetworkMessage::toByteArray(bool isCompressionAllowed) const {
    return toFrame(isCompressionAllowed).mid(DataFrame::HeaderSize);
}

NetworkMessage* NetworkMessage::createFromByteArray(QByteArray serializedNetworkMessage,
                                                    qsizetype maxArgsSize) {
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

    // Bytes that nobody else needs are not copied for that.
    QByteArray argsData = std::move(serializedNetworkMessage);
    argsData.remove(0, qsizetype(sizeof(quint16)) * (isCompressed ? 2 : 1));
    if (isCompressed)
        argsData = ZlibInflater::uncompress(
            argsData, std::min(maxArgsSize, MessageLimits::maxArgsSize(argsData.size())));
    const ReadErrorLog::FirstOnly firstOnly;
    ArgList args;
    if (!ArgList::fromByteArray(argsData, &args)) {
        qCritical() << "Cannot create args";
        return nullptr;
    }
    std::unique_ptr<NetworkMessage> message(operations->read(args));
    if (!message->isNull()) {
        message->m_receivedArgsSize = argsData.size();
        return message.release();
    }
    qCritical().noquote() << "Cannot create" << type.name() << "from QByteArray";
    return nullptr;
}

bool NetworkMessage::isCompressed(const QByteArray& serializedNetworkMessage) {
    return serializedNetworkMessage.size() >= qsizetype(sizeof(quint16)) &&
           qFromLittleEndian<quint16>(serializedNetworkMessage.constData()) == CompressionMark;
}

qsizetype NetworkMessage::statedArgsSize(const QByteArray& serializedNetworkMessage) {
    constexpr qsizetype typeSize = sizeof(quint16);
    const qsizetype size = serializedNetworkMessage.size() - typeSize;
    if (size < typeSize + qsizetype(sizeof(quint32)) || !isCompressed(serializedNetworkMessage))
        return std::max<qsizetype>(size, 0);
    return qFromBigEndian<quint32>(serializedNetworkMessage.constData() + 2 * typeSize);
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
