/*
 * Replaces Qt's message handler by one that adds texts to a list shared by the process, under a
 * mutex as any thread may log.
 */
#include "LogCapture.h"

#include <QMutex>

namespace {

QMutex linesMutex;
QStringList lines; // guarded by linesMutex

void collect(QtMsgType, const QMessageLogContext&, const QString& text) {
    const QMutexLocker locker(&linesMutex);
    lines.append(text);
}

} // namespace

LogCapture::LogCapture() : m_previous(qInstallMessageHandler(collect)) {}

LogCapture::~LogCapture() {
    qInstallMessageHandler(m_previous);
    // Lines that nobody took must not turn up in the next capture.
    take();
}

QStringList LogCapture::take() {
    const QMutexLocker locker(&linesMutex);
    return std::exchange(lines, {});
}
