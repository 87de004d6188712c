#pragma once

#include <QByteArrayView>
#include <QList>
#include <QtEndian>

// Lists of 64-bit numbers, or of structs made of them, as little-endian bytes in one run.
class LittleEndianList {
public:
    template <class Item>
    static QByteArray toByteArray(const QList<Item>& items) {
        if (items.isEmpty())
            return {};
        QByteArray bytes(items.size() * qsizetype(sizeof(Item)), Qt::Uninitialized);
        qToLittleEndian<qint64>(items.constData(), items.size() * numbersPerItem<Item>, bytes.data());
        return bytes;
    }

    // Bytes behind the last whole item are ignored.
    template <class Item>
    static QList<Item> fromByteArray(QByteArrayView bytes) {
        QList<Item> items(bytes.size() / qsizetype(sizeof(Item)));
        if (!items.isEmpty())
            qFromLittleEndian<qint64>(bytes.data(), items.size() * numbersPerItem<Item>, items.data());
        return items;
    }

private:
    template <class Item>
    static constexpr qsizetype numbersPerItem = sizeof(Item) / sizeof(qint64);
};
