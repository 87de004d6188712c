/*
 * Packs content as a version, the bytes and their SHA-1, and on the way back gives the content out
 * after all three were checked.
 */
#include "SnapshotEnvelope.h"

#include "ArgReader.h"

#include <QCryptographicHash>
#include <QDebug>

namespace storage_cache_impl {

namespace {

constexpr qint16 serializationVersion = 1;

QByteArray digestOf(const QByteArray& content) {
    return QCryptographicHash::hash(content, QCryptographicHash::Sha1);
}

} // namespace

QByteArray SnapshotEnvelope::wrap(const QByteArray& content) {
    ArgList args;
    args.appendInt16(serializationVersion);
    args.appendByteArray(content);
    args.appendByteArray(digestOf(content));
    return args.data();
}

std::optional<QByteArray> SnapshotEnvelope::unwrap(const QByteArray& bytes) {
    ArgReader reader(bytes);
    const qint16 version = reader.nextInt16();
    // A version that could not be read is left to the error check below, which logs the reader's
    // own text.
    if (!reader.hasError() && version != serializationVersion) {
        qCritical() << "Wrong serialization version:" << version << ", " << serializationVersion
                    << "expected";
        return std::nullopt;
    }
    const QByteArray content = reader.nextByteArray();
    const QByteArray digest = reader.nextByteArray();
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return std::nullopt;
    }
    // The digest covers the content without the version, so it has to be taken over the same bytes
    // as in wrap().
    if (digest != digestOf(content)) {
        qCritical() << "Checksum mismatch";
        return std::nullopt;
    }
    return content;
}

} // namespace storage_cache_impl
