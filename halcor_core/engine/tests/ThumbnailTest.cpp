/*
 * Checks which pictures makeThumbnail() turns into a thumbnail and which it refuses with an empty
 * result. The JPEGs are put together by hand from segments, which allows huge claimed sizes and
 * odd scan layouts in a few bytes; the bitmaps are real PNGs. Each row pairs a picture with the
 * expected decision.
 */
#include "Thumbnail.h"
#include "TestRegistry.h"

#include <QBuffer>
#include <QImage>
#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace engine_impl;

namespace {

constexpr char Sequential = '\xc0';
constexpr char Progressive = '\xc2';

QByteArray segment(char marker, const QByteArray& body) {
    char length[2];
    // The length of a JPEG segment includes its own two bytes but not the marker: a body of 3
    // bytes gives 5. It has 16 bits, so a body may have at most 65533 bytes.
    qToBigEndian(quint16(body.size() + 2), length);
    return "\xff"_ba + marker + QByteArray(length, 2) + body;
}

// A picture that claims a size and holds no pixels: decoders fill in what is missing.
QByteArray makeJpeg(char kind, quint16 width, quint16 height, int componentsInFirstScan, int scanCount) {
    const QByteArray quantization(64, '\1');
    const QByteArray oneCode = "\1"_ba + QByteArray(16, '\0');
    char size[4];
    // A JPEG frame header names the height before the width.
    qToBigEndian(height, size);
    qToBigEndian(width, size + 2);
    const QByteArray components = "\1\x11\0\2\x11\0\3\x11\0"_ba;

    // A scan header lists its components. With 1 instead of 3 the frame still declares three
    // components, but the scan covers just the first.
    QByteArray scan = QByteArray(1, char(componentsInFirstScan));
    for (int component = 1; component <= componentsInFirstScan; ++component)
        scan += QByteArray(1, char(component)) + '\0';
    // The first scan of a progressive JPEG may carry only coefficient 0, while a sequential scan
    // spans 0 to 63.
    scan += kind == Progressive ? "\0\0\0"_ba : "\0\x3f\0"_ba;
    return "\xff\xd8"_ba + segment('\xdb', '\0' + quantization) +
           segment(kind, "\x08"_ba + QByteArray(size, 4) + '\3' + components) +
           segment('\xc4', '\0' + oneCode) + segment('\xc4', '\x10' + oneCode) +
           segment('\xda', scan).repeated(scanCount) + "\xff\xd9";
}

QByteArray makeBitmap(int width, int height) {
    QImage image(width, height, QImage::Format_Grayscale8);
    image.fill(Qt::white);
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data();
}

} // namespace

class ThumbnailTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void refusesPicturesThatCostTooMuch_data() {
        QTest::addColumn<QByteArray>("picture");
        QTest::addColumn<bool>("isAccepted");
        const QByteArray manyScans = makeJpeg(Progressive, 100, 100, 3, 101);
        // 48 million pixels pass as a sequential JPEG with all components in one scan. The same
        // size is refused below when it is progressive or when the first scan holds a single
        // component, though 16 million pixels pass in both forms.
        QTest::newRow("phone picture") << makeJpeg(Sequential, 8000, 6000, 3, 1) << true;
        QTest::newRow("progressive") << makeJpeg(Progressive, 4000, 4000, 3, 2) << true;
        QTest::newRow("large progressive") << makeJpeg(Progressive, 8000, 6000, 3, 1) << false;
        QTest::newRow("colour by colour") << makeJpeg(Sequential, 4000, 4000, 1, 1) << true;
        QTest::newRow("large, colour by colour") << makeJpeg(Sequential, 8000, 6000, 1, 1) << false;
        // The picture is tiny, so it is the 101 scans that get it refused.
        QTest::newRow("many scans") << manyScans << false;
        // Scans behind the end marker of the first picture do not count.
        QTest::newRow("many scans behind the end")
            << makeJpeg(Progressive, 100, 100, 3, 1) + manyScans << true;
        // 30 bytes end inside the first table, before the size of the picture is reached.
        QTest::newRow("cut off") << manyScans.left(30) << false;
        // 25 million pixels are too many for a PNG, though fewer than the accepted phone picture
        // has.
        QTest::newRow("large bitmap") << makeBitmap(5000, 5000) << false;
        QTest::newRow("bitmap") << makeBitmap(500, 500) << true;
        QTest::newRow("no picture") << "no picture"_ba << false;
    }
    void refusesPicturesThatCostTooMuch() {
        QFETCH(QByteArray, picture);
        QFETCH(bool, isAccepted);
        QCOMPARE(!makeThumbnail(picture).isEmpty(), isAccepted);
    }
};

REGISTER_TEST(ThumbnailTest)
#include "ThumbnailTest.moc"
