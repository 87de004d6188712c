#pragma once

#include <QByteArrayView>
#include <QList>
#include <QString>

// Who read a message, and when: at most one time per user, ascending by user id.
class TextMessageReadTimestamps {
public:
    struct Entry {
        qint64 userId;
        qint64 readUtcMillis;

        bool operator==(const Entry&) const = default;
    };

    // Reads the complete entries and ignores what is left over behind them.
    static TextMessageReadTimestamps fromByteArray(QByteArrayView bytes);
    QByteArray toByteArray() const;

    // Looks into the byte form itself: a search through all messages decodes none of them.
    static bool contains(QByteArrayView bytes, qint64 userId);

    void insert(qint64 userId, qint64 readUtcMillis);
    void clear() { m_entries.clear(); }

    bool contains(qint64 userId) const;
    QList<qint64> userIds() const;
    const QList<Entry>& entries() const { return m_entries; }

    QString toString() const;

    bool operator==(const TextMessageReadTimestamps&) const = default;

private:
    QList<Entry> m_entries; // few per message and read far more often than changed
};
