#pragma once

#include <QByteArray>
#include <QList>
#include <QSize>
#include <QString>

class SvcVideoFrameLayer {
public:
    SvcVideoFrameLayer(const QSize& size, qint32 layerValue, const QByteArray& encodedData)
        : m_size(size), m_layerValue(layerValue), m_encodedData(encodedData) {}

    const QSize& size() const { return m_size; }
    qint32 layerValue() const { return m_layerValue; } // means something to clients only
    const QByteArray& encodedData() const { return m_encodedData; }

private:
    QSize m_size;
    qint32 m_layerValue;
    QByteArray m_encodedData;
};

// One frame of scalable video. Its layers stand from the base layer upwards, so the
// first few of them are a whole picture of lower quality.
class SvcVideoFrame {
public:
    SvcVideoFrame() = default;
    SvcVideoFrame(qint32 sequenceNumber, bool isKeyFrame, const QList<SvcVideoFrameLayer>& layers,
                  const QSize& originalSize)
        : m_isNull(false),
          m_sequenceNumber(sequenceNumber),
          m_isKeyFrame(isKeyFrame),
          m_layers(layers),
          m_originalSize(originalSize) {}

    bool isNull() const { return m_isNull; }
    qint32 sequenceNumber() const { return m_sequenceNumber; }
    bool isKeyFrame() const { return m_isKeyFrame; }
    const QList<SvcVideoFrameLayer>& layers() const { return m_layers; }
    const QSize& originalSize() const { return m_originalSize; }

    QString toString() const;

private:
    bool m_isNull = true;
    qint32 m_sequenceNumber = 0;
    bool m_isKeyFrame = false;
    QList<SvcVideoFrameLayer> m_layers;
    QSize m_originalSize;
};
