#pragma once

#include <QString>

// A byte count in at most three digits and a binary unit, for log lines: "1.50KB", "100KB", "0.99MB".
class DataSizeFormatter {
public:
    static QString format(qint64 dataSize);

    // The two decimals that a remainder of 0 to 1023 stands for, cut and not rounded: ".50" for 512.
    static QString toPercentOf1024(int remainder);
    static QString toLengthUnit(int powerOf1024);
};
