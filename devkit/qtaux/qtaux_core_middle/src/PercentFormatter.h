#pragma once

#include <QString>

class PercentFormatter {
public:
    // With two decimals, as long as six digits suffice; "00.00%" of nothing.
    static QString format(double part, double total);
};
