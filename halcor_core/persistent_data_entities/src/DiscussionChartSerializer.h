#pragma once

#include "DiscussionChart.h"

class DiscussionChartSerializer {
public:
    // A null chart is no bytes at all.
    static QByteArray toByteArray(const DiscussionChart& chart);
    static QByteArray toByteArray(const QMap<qint64, FlatSet<qint64>>& map);
    static QByteArray toByteArray(const QMap<qint64, qint64>& map);

    // Damaged bytes give the null chart, and a log line.
    static DiscussionChart fromByteArray(const QByteArray& bytes);
    // False, a log line and no change of the map, when the bytes are damaged.
    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, FlatSet<qint64>>* map);
    static bool fromByteArray(const QByteArray& bytes, QMap<qint64, qint64>* map);
};
