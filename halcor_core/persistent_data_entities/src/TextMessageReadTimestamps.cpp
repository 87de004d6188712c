#include "TextMessageReadTimestamps.h"

#include <QStringList>
#include <QtEndian>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {

using Entry = TextMessageReadTimestamps::Entry;

constexpr qsizetype EntrySize = 2 * sizeof(qint64);
static_assert(sizeof(Entry) == EntrySize, "entries are copied from and to their byte form as a block");

bool hasSmallerUserId(const Entry& entry, qint64 userId) {
    return entry.userId < userId;
}

bool isAscending(const QList<Entry>& entries) {
    const auto notAscending = [](const Entry& left, const Entry& right) {
        return left.userId >= right.userId;
    };
    return std::adjacent_find(entries.cbegin(), entries.cend(), notAscending) == entries.cend();
}

} // namespace

TextMessageReadTimestamps TextMessageReadTimestamps::fromByteArray(QByteArrayView bytes) {
    QList<Entry> entries(bytes.size() / EntrySize);
    qFromLittleEndian<qint64>(bytes.data(), 2 * entries.size(), entries.data());

    TextMessageReadTimestamps timestamps;
    if (isAscending(entries)) {
        timestamps.m_entries = entries;
        return timestamps;
    }
    for (const Entry& entry : std::as_const(entries))
        timestamps.insert(entry.userId, entry.readUtcMillis);
    return timestamps;
}

QByteArray TextMessageReadTimestamps::toByteArray() const {
    QByteArray bytes(m_entries.size() * EntrySize, Qt::Uninitialized);
    qToLittleEndian<qint64>(m_entries.constData(), 2 * m_entries.size(), bytes.data());
    return bytes;
}

bool TextMessageReadTimestamps::contains(QByteArrayView bytes, qint64 userId) {
    for (qsizetype end = EntrySize; end <= bytes.size(); end += EntrySize) {
        if (qFromLittleEndian<qint64>(bytes.data() + end - EntrySize) == userId)
            return true;
    }
    return false;
}

void TextMessageReadTimestamps::insert(qint64 userId, qint64 readUtcMillis) {
    const auto position = std::lower_bound(m_entries.cbegin(), m_entries.cend(), userId, hasSmallerUserId);
    const qsizetype index = position - m_entries.cbegin();
    if (position != m_entries.cend() && position->userId == userId)
        m_entries[index].readUtcMillis = readUtcMillis;
    else
        m_entries.insert(index, {userId, readUtcMillis});
}

bool TextMessageReadTimestamps::contains(qint64 userId) const {
    const auto position = std::lower_bound(m_entries.cbegin(), m_entries.cend(), userId, hasSmallerUserId);
    return position != m_entries.cend() && position->userId == userId;
}

QList<qint64> TextMessageReadTimestamps::userIds() const {
    QList<qint64> ids;
    ids.reserve(m_entries.size());
    for (const Entry& entry : m_entries)
        ids.append(entry.userId);
    return ids;
}

QString TextMessageReadTimestamps::toString() const {
    QStringList items;
    for (const Entry& entry : m_entries)
        items.append(u"%1:%2"_s.arg(entry.userId).arg(entry.readUtcMillis));
    return QString("TextMessageReadTimestamps["_L1 + items.join(", "_L1) + u']');
}
