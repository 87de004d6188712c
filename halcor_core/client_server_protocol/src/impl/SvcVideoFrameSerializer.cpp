/*
 * Encodes a layered video frame as a flat run of arguments and decodes it again. The number of
 * layers varies, so a count goes in front of them, and the original size follows the last one.
 */
#include "SvcVideoFrameSerializer.h"

#include "ArgReader.h"

namespace client_server_protocol {

QByteArray SvcVideoFrameSerializer::toByteArray(const SvcVideoFrame& frame) {
    if (frame.isNull())
        return QByteArray();
    ArgList args;
    args.appendInt32(frame.sequenceNumber());
    args.appendBool(frame.isKeyFrame());
    // Tells the reader where the layers end and the original size begins.
    args.appendInt32(qint32(frame.layers().size()));
    for (const SvcVideoFrameLayer& layer : frame.layers()) {
        args.appendSize(layer.size());
        args.appendInt32(layer.layerValue());
        args.appendByteArray(layer.encodedData());
    }
    args.appendSize(frame.originalSize());
    return args.data();
}

bool SvcVideoFrameSerializer::fromByteArray(const QByteArray& bytes, SvcVideoFrame* frame) {
    if (bytes.isEmpty()) {
        *frame = SvcVideoFrame();
        return true;
    }
    ArgReader reader(bytes);
    const qint32 sequenceNumber = reader.nextInt32();
    const bool isKeyFrame = reader.nextBool();
    const qint32 layerCount = reader.nextInt32();
    QList<SvcVideoFrameLayer> layers;
    // The count comes from the bytes, so a huge one must not keep the loop going after the
    // arguments run out. A negative count gives no layers.
    for (qint32 i = 0; i < layerCount && !reader.hasError(); ++i) {
        const QSize size = reader.nextSize();
        const qint32 layerValue = reader.nextInt32();
        // Size and value are read beforehand to keep the reads in order.
        layers.append(SvcVideoFrameLayer(size, layerValue, reader.nextByteArray()));
    }
    const QSize originalSize = reader.nextSize();
    if (reader.hasError())
        return false;
    *frame = SvcVideoFrame(sequenceNumber, isKeyFrame, layers, originalSize);
    return true;
}

} // namespace client_server_protocol
