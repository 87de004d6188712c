#pragma once

#include "GreenTimer.h"

#include <QString>

#include <optional>

// Tells when a file appears at a path, disappears or gets another modification time. It looks every
// second, or as often as told, and reports at most one change each time.
class FileWatcher : public QObject {
    Q_OBJECT

public:
    explicit FileWatcher(const QString& path, QObject* parent = nullptr);

    // Counts after the next check.
    void setCheckIntervalInMillis(int interval) { m_timer.setInterval(interval); }

    void service();

Q_SIGNALS:
    void fileCreated();
    void fileDeleted();
    void fileTouched();
    void fileEitherCreatedOrDeletedOrTouched();

private:
    std::optional<qint64> readModificationTime() const;

    GreenTimer m_timer;
    const QString m_path;
    std::optional<qint64> m_modificationTime; // empty while there is no file
};
