/*
 * Compares the formatters with tables of expected texts, including values at unit limits and input
 * that makes no sense.
 */
#include "DataSizeFormatter.h"
#include "LogCapture.h"
#include "PercentFormatter.h"
#include "TestRegistry.h"

#include <limits>

using namespace Qt::StringLiterals;

class FormattersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void dataSizes() {
        // Sizes have three significant digits, cut and not rounded: 1000 / 1024 is 0.976 and gives
        // 0.97KB. A value of 1000 already moves to the next unit, so 1023KB, which is 1,047,552
        // bytes, becomes 0.99MB.
        const std::pair<qint64, const char*> cases[] = {
            {0, "0B"},
            {999, "999B"},
            {1000, "0.97KB"},
            {1024, "1.00KB"},
            {1035, "1.01KB"},
            {1536, "1.50KB"},
            {10'240, "10.0KB"},
            {102'400, "100KB"},
            {1'047'552, "0.99MB"},
            {5LL << 30, "5.00GB"},
            {std::numeric_limits<qint64>::max(), "7.99EB"},
        };
        for (const auto& [size, text] : cases)
            QCOMPARE(DataSizeFormatter::format(size), QString::fromLatin1(text));

        LogCapture log;
        QCOMPARE(DataSizeFormatter::format(-5), u"0B"_s);
        QCOMPARE(log.take(), QStringList(u"Invalid dataSize: -5"_s));
    }

    void percentages() {
        // Percentages are rounded, so 1 of 7 gives 14.29%. A total of zero gives "00.00%" instead
        // of a division, distinct from the "0.00%" of 0 of 5.
        const std::tuple<double, double, const char*> cases[] = {
            {1, 2, "50.00%"}, {1, 8, "12.50%"}, {1, 3, "33.33%"},
            {1, 7, "14.29%"}, {0, 5, "0.00%"},  {2, 1, "200.00%"},
            {0, 0, "00.00%"}, {3, 0, "00.00%"}, {12345.678, 100, "12345.70%"},
        };
        for (const auto& [part, total, text] : cases)
            QCOMPARE(PercentFormatter::format(part, total), QString::fromLatin1(text));
    }
};

REGISTER_TEST(FormattersTest)

#include "FormattersTest.moc"
