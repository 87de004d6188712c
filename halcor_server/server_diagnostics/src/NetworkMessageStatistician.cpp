/*
 * Adds up how long messages of each type take and logs the sums every minute, then starts from
 * zero. Times come in through add(), either directly or from the pair of calls that measures
 * around the work. A slow message is logged at once and counted in the sums as well.
 */
#include "NetworkMessageStatistician.h"

#include <QDebug>
#include <QTimer>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

constexpr qint64 SlowProcessingNanosecs = 51'000'000;

} // namespace

NetworkMessageStatistician::NetworkMessageStatistician(const QString& name, QObject* parent)
    : QObject(parent) {
    setObjectName(name);
    auto* dumpTimer = new QTimer(this);
    connect(dumpTimer, &QTimer::timeout, this, &NetworkMessageStatistician::dump);
    dumpTimer->start(1min);
}

void NetworkMessageStatistician::add(NetworkMessageType type, qint64 nanosecsElapsed) {
    if (nanosecsElapsed >= SlowProcessingNanosecs)
        qWarning().noquote() << nanosecsElapsed / 1'000'000 << "milliseconds by processing:" << type.name();
    m_callStats.onCallFinished(type.value(), nanosecsElapsed);
}

// An entry reads name:count:milliseconds, such as TcpPingRequest:2:52. The line is logged with
// empty brackets when no message has come.
void NetworkMessageStatistician::dump() {
    QStringList sums;
    for (const CallCounter& counter : m_callStats.callCountersSortedBySummaryElapsed())
        sums.append(u"%1:%2:%3"_s.arg(NetworkMessageType::fromInt(counter.id()).name())
                        .arg(counter.callCount())
                        .arg(counter.summaryMillisecsElapsed()));
    qDebug().noquote().nospace() << objectName() << '[' << sums.join(u", "_s) << ']';
    m_callStats.clear();
}
