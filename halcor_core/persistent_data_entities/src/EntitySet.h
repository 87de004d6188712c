#pragma once

#include "FlatSet.h"
#include "StringUtil.h"

#include <functional>

// Records in ascending order of their primary key, no key twice. Copies share the records
// until one of them changes. `primaryKey` reads the key out of a record.
template <class Record, auto primaryKey>
class EntitySet {
public:
    using value_type = Record;
    using const_iterator = typename QList<Record>::const_iterator;

    EntitySet() = default;
    // Which one of several records with the same key stays is not defined.
    explicit EntitySet(const QList<Record>& records) : m_list(records) {
        const auto notAscending = [](const Record& left, const Record& right) {
            return key(left) >= key(right);
        };
        if (std::adjacent_find(cbegin(), cend(), notAscending) == cend())
            return;
        std::ranges::sort(m_list, std::ranges::less(), primaryKey);
        const auto isRepeat = [](const Record& left, const Record& right) { return key(left) == key(right); };
        m_list.erase(std::unique(m_list.begin(), m_list.end(), isRepeat), m_list.end());
    }

    // Replaces the record of the same key.
    void insert(const Record& record) {
        if (m_list.isEmpty() || key(m_list.constLast()) < key(record)) {
            m_list.append(record);
            return;
        }
        const auto position = lowerBound(cbegin(), key(record));
        if (key(*position) == key(record))
            m_list[position - cbegin()] = record;
        else
            m_list.insert(position - cbegin(), record);
    }

    void reserve(qsizetype size) { m_list.reserve(size); }

    qsizetype size() const { return m_list.size(); }
    bool isEmpty() const { return m_list.isEmpty(); }
    const Record& at(qsizetype index) const { return m_list.at(index); }
    const QList<Record>& list() const { return m_list; }

    const_iterator begin() const { return m_list.cbegin(); }
    const_iterator end() const { return m_list.cend(); }
    const_iterator cbegin() const { return m_list.cbegin(); }
    const_iterator cend() const { return m_list.cend(); }

protected:
    using Key = std::decay_t<std::invoke_result_t<decltype(primaryKey), const Record&>>;

    static Key key(const Record& record) { return std::invoke(primaryKey, record); }

    // A null record when there is none.
    Record find(const Key& wanted) const {
        const auto position = lowerBound(cbegin(), wanted);
        return position != cend() && key(*position) == wanted ? *position : Record();
    }

    void remove(const Key& unwanted) {
        const auto position = lowerBound(cbegin(), unwanted);
        if (position != cend() && key(*position) == unwanted)
            m_list.removeAt(position - cbegin());
    }

    FlatSet<Key> keys() const {
        FlatSet<Key> result;
        result.reserve(size());
        for (const Record& record : m_list)
            result.insert(key(record));
        return result;
    }

    // Both sides ascend, so each search goes on from the last one; records in a row need none.
    QList<Record> recordsWithKeys(const FlatSet<Key>& wanted) const {
        QList<Record> records;
        records.reserve(std::min(size(), wanted.size()));
        auto position = cbegin();
        for (const Key& wantedKey : wanted) {
            if (position != cend() && key(*position) < wantedKey)
                position = lowerBound(position + 1, wantedKey);
            if (position == cend())
                break;
            if (key(*position) == wantedKey)
                records.append(*position++);
        }
        return records;
    }

    // The debug text of the method that functionInfo is the Q_FUNC_INFO of.
    template <class Print>
    QString describe(const char* functionInfo, Print print) const {
        QStringList texts;
        texts.reserve(size());
        for (const Record& record : m_list)
            texts.append(print(record));
        return StringUtil::shortClassNameFromFullMethodName(QString::fromLatin1(functionInfo)) + u'[' +
               texts.join(QStringLiteral(", ")) + u']';
    }

private:
    const_iterator lowerBound(const_iterator from, const Key& wanted) const {
        return std::ranges::lower_bound(from, cend(), wanted, std::ranges::less(), primaryKey);
    }

    QList<Record> m_list;
};
