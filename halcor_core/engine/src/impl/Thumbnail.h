#pragma once

#include <QByteArray>

namespace engine_impl {

// A JPEG of 64 by 64 pixels; nothing when the picture can't be read, or only at a price
// that no picture is worth. Takes long, so it is for the thread pool.
QByteArray makeThumbnail(const QByteArray& imageData);

} // namespace engine_impl
