/*
 * Keeps one read time per user in a list that ascends by user id without repeats. That order is
 * what lets insert() and the member contains() use binary search; fromByteArray() restores it when
 * the bytes lack it, and insert() preserves it. The static contains() works on encoded bytes and
 * does not need the order.
 */
#include "TextMessageReadTimestamps.h"

#include "LittleEndianList.h"

#include <QStringList>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {

using Entry = TextMessageReadTimestamps::Entry;

// Compares an entry with a bare id, in the argument order that std::lower_bound requires.
bool hasSmallerUserId(const Entry& entry, qint64 userId) {
    return entry.userId < userId;
}

// The later entry of a user wins.
void sortAndRemoveRepeats(QList<Entry>* entries) {
    // The sort must be stable, so that entries of one user stay in their incoming order. For
    // example, (7,100), (3,50), (7,200) becomes (3,50), (7,100), (7,200).
    std::stable_sort(entries->begin(), entries->end(),
                     [](const Entry& left, const Entry& right) { return left.userId < right.userId; });
    // Running backwards makes std::unique keep the last entry of each user and gather the kept
    // ones at the end of the list. In the example, (3,50) and (7,200) end up at indexes 1 and 2.
    const auto repeats =
        std::unique(entries->rbegin(), entries->rend(),
                    [](const Entry& left, const Entry& right) { return left.userId == right.userId; });
    // base() turns the reverse end into the first kept entry, index 1 in the example, so what is
    // erased is the leftover in front.
    entries->erase(entries->begin(), repeats.base());
}

} // namespace

TextMessageReadTimestamps TextMessageReadTimestamps::fromByteArray(QByteArrayView bytes) {
    // Equal ids count as out of order too, so repeats in a sorted list are also found. A list that
    // already ascends skips the sorting.
    const auto notAscending = [](const Entry& left, const Entry& right) {
        return left.userId >= right.userId;
    };
    TextMessageReadTimestamps timestamps;
    QList<Entry>& entries = timestamps.m_entries;
    entries = LittleEndianList::fromByteArray<Entry>(bytes);
    if (std::adjacent_find(entries.cbegin(), entries.cend(), notAscending) != entries.cend())
        sortAndRemoveRepeats(&entries);
    return timestamps;
}

QByteArray TextMessageReadTimestamps::toByteArray() const {
    return LittleEndianList::toByteArray(m_entries);
}

bool TextMessageReadTimestamps::contains(QByteArrayView bytes, qint64 userId) {
    constexpr qsizetype EntrySize = sizeof(Entry);
    // Counting by the end of an entry means that an incomplete one at the tail is not read, and
    // empty bytes give false. The scan is linear because raw bytes may be unsorted.
    for (qsizetype end = EntrySize; end <= bytes.size(); end += EntrySize) {
        if (qFromLittleEndian<qint64>(bytes.data() + end - EntrySize) == userId)
            return true;
    }
    return false;
}

void TextMessageReadTimestamps::insert(qint64 userId, qint64 readUtcMillis) {
    // Finds the first entry whose id is not smaller: either the user's own or the place where it
    // belongs. With ids 3, 7 and 9, user 5 gets index 1.
    const auto position = std::lower_bound(m_entries.cbegin(), m_entries.cend(), userId, hasSmallerUserId);
    // The index is taken before any change, because writing to the list may detach or reallocate
    // it and invalidate the iterator. A known user's time is replaced even if the new one is
    // earlier.
    const qsizetype index = position - m_entries.cbegin();
    if (position != m_entries.cend() && position->userId == userId)
        m_entries[index].readUtcMillis = readUtcMillis;
    else
        m_entries.insert(index, {userId, readUtcMillis});
}

bool TextMessageReadTimestamps::contains(qint64 userId) const {
    const auto position = std::lower_bound(m_entries.cbegin(), m_entries.cend(), userId, hasSmallerUserId);
    // The end test must come first, as an id above all stored ones, or an empty list, gives an
    // iterator that cannot be read.
    return position != m_entries.cend() && position->userId == userId;
}

// The ids come out ascending, like the entries.
QList<qint64> TextMessageReadTimestamps::userIds() const {
    QList<qint64> ids;
    ids.reserve(m_entries.size());
    for (const Entry& entry : m_entries)
        ids.append(entry.userId);
    return ids;
}

// Entries (3,50) and (7,200) give "TextMessageReadTimestamps[3:50, 7:200]".
QString TextMessageReadTimestamps::toString() const {
    QStringList items;
    for (const Entry& entry : m_entries)
        items.append(u"%1:%2"_s.arg(entry.userId).arg(entry.readUtcMillis));
    return QString("TextMessageReadTimestamps["_L1 + items.join(", "_L1) + u']');
}
