#pragma once

#include <QList>

#include <algorithm>
#include <initializer_list>

// A sorted list without repeats. Copies share the list until one of them changes.
template <class T>
class FlatSet {
public:
    using value_type = T;
    using const_iterator = typename QList<T>::const_iterator;

    FlatSet() = default;
    FlatSet(std::initializer_list<T> values) : FlatSet(QList<T>(values)) {}
    explicit FlatSet(const QList<T>& values) : m_list(values) { sortAndRemoveDuplicates(&m_list); }

    static void sortAndRemoveDuplicates(QList<T>* list) {
        // Most lists arrive in order already; testing that keeps them shared.
        const auto notAscending = [](const T& left, const T& right) { return !(left < right); };
        if (std::adjacent_find(list->cbegin(), list->cend(), notAscending) == list->cend())
            return;
        std::sort(list->begin(), list->end());
        list->erase(std::unique(list->begin(), list->end()), list->end());
    }

    void insert(const T& value) {
        if (m_list.isEmpty() || m_list.constLast() < value) {
            m_list.append(value);
            return;
        }
        const auto position = lowerBound(value);
        if (!(*position == value))
            m_list.insert(position - m_list.cbegin(), value);
    }

    bool remove(const T& value) {
        const auto position = lowerBound(value);
        if (position == m_list.cend() || !(*position == value))
            return false;
        m_list.removeAt(position - m_list.cbegin());
        return true;
    }

    bool contains(const T& value) const {
        const auto position = lowerBound(value);
        return position != m_list.cend() && *position == value;
    }

    FlatSet& unite(const FlatSet& other) {
        if (other.isEmpty())
            return *this;
        QList<T> united;
        united.reserve(size() + other.size());
        std::set_union(begin(), end(), other.begin(), other.end(), std::back_inserter(united));
        m_list = std::move(united);
        return *this;
    }

    void intersect(const FlatSet& other) {
        QList<T> common;
        common.reserve(std::min(size(), other.size()) / 2);
        std::set_intersection(begin(), end(), other.begin(), other.end(), std::back_inserter(common));
        m_list = std::move(common);
    }

    void subtract(const FlatSet& other) {
        if (other.isEmpty())
            return;
        QList<T> rest;
        rest.reserve(size());
        std::set_difference(begin(), end(), other.begin(), other.end(), std::back_inserter(rest));
        m_list = std::move(rest);
    }

    FlatSet subtracted(const FlatSet& other) const {
        FlatSet rest(*this);
        rest.subtract(other);
        return rest;
    }

    FlatSet intersected(const FlatSet& other) const {
        FlatSet common(*this);
        common.intersect(other);
        return common;
    }

    bool intersects(const FlatSet& other) const {
        for (auto left = begin(), right = other.begin(); left != end() && right != other.end();) {
            if (*left < *right)
                ++left;
            else if (*right < *left)
                ++right;
            else
                return true;
        }
        return false;
    }

    FlatSet mid(qint64 position, qint64 length) const {
        FlatSet slice;
        slice.m_list = m_list.mid(position, length);
        return slice;
    }

    void clear() { m_list.clear(); }
    void reserve(qsizetype size) { m_list.reserve(size); }

    qsizetype size() const { return m_list.size(); }
    bool isEmpty() const { return m_list.isEmpty(); }
    const T& at(qsizetype index) const { return m_list.at(index); }
    const T& first() const { return m_list.constFirst(); }
    const T& last() const { return m_list.constLast(); }
    const QList<T>& list() const { return m_list; }

    const_iterator begin() const { return m_list.cbegin(); }
    const_iterator end() const { return m_list.cend(); }
    const_iterator cbegin() const { return m_list.cbegin(); }
    const_iterator cend() const { return m_list.cend(); }

    bool operator==(const FlatSet& other) const { return m_list == other.m_list; }
    bool operator!=(const FlatSet& other) const { return !(*this == other); }

private:
    const_iterator lowerBound(const T& value) const {
        return std::lower_bound(m_list.cbegin(), m_list.cend(), value);
    }

    QList<T> m_list;
};
