#pragma once

#include "HalcorServerHealth.h"

#include <QElapsedTimer>
#include <QObject>

class CpuUseInfoMonitor;
class DiskUseInfoMonitor;

// Tells how the server and its machine are doing. It measures from the first question on: a server that
// nobody watches pays nothing.
class HalcorServerHealthProbe : public QObject {
    Q_OBJECT

public:
    HalcorServerHealthProbe(const QString& databaseFilePath, const QString& attachmentsDirPath,
                            QObject* parent);

    // False when there are no figures yet; ready() comes then, in two seconds at most.
    bool prepare();
    // At most a second old.
    const HalcorServerHealth& serverHealth();

Q_SIGNALS:
    void ready();

private:
    void startMonitors();
    void onFirstSample();
    void setReady();
    HalcorServerHealth createServerHealth() const;

    const QString m_databaseFilePath;
    const QString m_attachmentsDirPath;
    const qint64 m_startUtcMillis;
    CpuUseInfoMonitor* m_cpuMonitor = nullptr; // null until the first question, as the others are
    DiskUseInfoMonitor* m_databaseDiskMonitor = nullptr;
    DiskUseInfoMonitor* m_attachmentsDiskMonitor = nullptr;
    int m_missingSampleCount = 0;
    bool m_isReady = false;
    HalcorServerHealth m_serverHealth;
    QElapsedTimer m_serverHealthAge;
};
