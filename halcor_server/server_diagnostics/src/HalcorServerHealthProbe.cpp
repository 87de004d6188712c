/*
 * Gathers the figures on processor, memory and disk use for whoever asks about the server's
 * health. The first prepare() starts three monitors and a timer; ready() follows when each monitor
 * has its first sample or the timer runs out, whichever is earlier. From then on serverHealth()
 * puts the monitors' latest figures together and keeps the result for a second. It needs the
 * monitors, so prepare() has to come before it.
 */
#include "HalcorServerHealthProbe.h"

#include "CpuUseInfoMonitor.h"
#include "DiskUseInfoMonitor.h"
#include "RamInfo.h"

#include <QDateTime>
#include <QTimer>

#include <chrono>

using namespace std::chrono_literals;

HalcorServerHealthProbe::HalcorServerHealthProbe(const QString& databaseFilePath,
                                                 const QString& attachmentsDirPath, QObject* parent)
    : QObject(parent),
      m_databaseFilePath(databaseFilePath),
      m_attachmentsDirPath(attachmentsDirPath),
      m_startUtcMillis(QDateTime::currentMSecsSinceEpoch()) {}

bool HalcorServerHealthProbe::prepare() {
    // The monitor's pointer also tells whether the start has been made, so later calls just report
    // the state.
    if (!m_cpuMonitor)
        startMonitors();
    return m_isReady;
}

void HalcorServerHealthProbe::startMonitors() {
    // Counts one sample as missing for each monitor, 3 in the end. The connection ends after its
    // first signal, so a monitor that changes often is counted down once.
    const auto awaitFirstSample = [this](auto* monitor) {
        using Monitor = std::remove_pointer_t<decltype(monitor)>;
        ++m_missingSampleCount;
        connect(monitor, &Monitor::changed, this, &HalcorServerHealthProbe::onFirstSample,
                Qt::SingleShotConnection);
        return monitor;
    };
    m_cpuMonitor = awaitFirstSample(new CpuUseInfoMonitor(this));
    m_databaseDiskMonitor = awaitFirstSample(new DiskUseInfoMonitor(m_databaseFilePath, this));
    m_attachmentsDiskMonitor = awaitFirstSample(new DiskUseInfoMonitor(m_attachmentsDirPath, this));
    // Adding up very many attachments takes longer than anybody wants to wait.
    QTimer::singleShot(2s, this, &HalcorServerHealthProbe::setReady);
}

void HalcorServerHealthProbe::onFirstSample() {
    if (--m_missingSampleCount == 0)
        setReady();
}

void HalcorServerHealthProbe::setReady() {
    // Both the last sample and the timer lead here. The first one to come emits ready(), the other
    // finds the flag set.
    if (!std::exchange(m_isReady, true))
        Q_EMIT ready();
}

const HalcorServerHealth& HalcorServerHealthProbe::serverHealth() {
    // The timer is invalid until the first call, which therefore measures. The reference returned
    // stays the same, but what it refers to changes with the next renewal.
    if (!m_serverHealthAge.isValid() || m_serverHealthAge.hasExpired(1000)) {
        m_serverHealthAge.start();
        m_serverHealth = createServerHealth();
    }
    return m_serverHealth;
}

HalcorServerHealth HalcorServerHealthProbe::createServerHealth() const {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const DiskUseInfo& database = m_databaseDiskMonitor->info();
    const DiskUseInfo& attachments = m_attachmentsDiskMonitor->info();
    const RamInfo ram = RamInfo::fetch();
    const CpuUseInfo& cpu = m_cpuMonitor->info();
    // Nobody measures the network's traffic.
    return HalcorServerHealth(now - m_startUtcMillis, now, database.totalSpace(), database.freeSpace(),
                              database.spaceUsedByPath(), attachments.spaceUsedByPath(), ram.totalRam(),
                              ram.freeRam(), ram.ramUsedByCurrentProcess(), cpu.totalCpuUse(),
                              cpu.cpuUseByCurrentProcess(), cpu.cpuUseByMainThread(), 0, 0, 0, 0);
}
