#pragma once

#include <QByteArray>

#include <optional>

namespace storage_cache_impl {

// What a saved snapshot's content is wrapped in: it tells whether this program can read it, and
// whether it is undamaged.
class SnapshotEnvelope {
public:
    static QByteArray wrap(const QByteArray& content);
    // Nothing, and a log line, when the bytes are no snapshot of this form.
    static std::optional<QByteArray> unwrap(const QByteArray& bytes);
};

} // namespace storage_cache_impl
