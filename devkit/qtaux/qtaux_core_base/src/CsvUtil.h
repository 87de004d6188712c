#pragma once

#include <QList>
#include <QString>

class CsvUtil {
public:
    template <class Integer>
    static QString toCsv(const QList<Integer>& values, int base) {
        QString text;
        for (const Integer value : values) {
            if (!text.isEmpty())
                text += u',';
            text += QString::number(value, base);
        }
        return text;
    }
};
