#pragma once

#include "NetworkId.h"

#include <QMap>

// What waits for its turn. The networks that it comes from take turns, so that nobody can keep the others
// out.
template <class Item>
class NetworkTurns {
public:
    bool isEmpty() const { return m_size == 0; }
    qsizetype size() const { return m_size; }

    void append(NetworkId network, const Item& item) {
        m_items[network].append(item);
        ++m_size;
    }

    // False when it does not wait.
    bool remove(NetworkId network, const Item& item) {
        const auto items = m_items.find(network);
        const qsizetype index = items == m_items.end() ? -1 : items->indexOf(item);
        if (index < 0)
            return false;
        take(items, index);
        return true;
    }

    // Not when it is empty.
    Item takeNext() {
        auto items = m_items.upperBound(m_lastNetwork);
        if (items == m_items.end())
            items = m_items.begin();
        m_lastNetwork = items.key();
        return take(items, 0);
    }

    // Of the network that takes most of the room. Not when it is empty.
    Item takeOldestOfLargest() { return take(largest(), 0); }
    Item takeNewestOfLargest() {
        const auto items = largest();
        return take(items, items->size() - 1);
    }

private:
    using ItemsByNetwork = QMap<NetworkId, QList<Item>>;

    auto largest() { return std::ranges::max_element(m_items, {}, &QList<Item>::size); }

    Item take(typename ItemsByNetwork::iterator items, qsizetype index) {
        const Item item = items->takeAt(index);
        --m_size;
        if (items->isEmpty())
            m_items.erase(items);
        return item;
    }

    ItemsByNetwork m_items;
    qsizetype m_size = 0;
    NetworkId m_lastNetwork = 0; // that had its turn
};
