#include "FileHashCalculatorTask.h"

#include <QCryptographicHash>
#include <QElapsedTimer>
#include <QFile>

using namespace Qt::StringLiterals;

void FileHashCalculatorTask::runMonitored() {
    constexpr qint64 maxPieceSize = 10 * 1024 * 1024;
    constexpr qint64 progressIntervalInMillis = 500;

    QFile file(m_filePath);
    const auto fail = [this, &file](QLatin1StringView what) {
        Q_EMIT finished(QByteArray(), what + m_filePath + "; "_L1 + file.errorString());
    };
    if (!file.open(QIODeviceBase::ReadOnly))
        return fail("Cannot open file: "_L1);

    QElapsedTimer sinceProgress;
    sinceProgress.start();
    QCryptographicHash hash(QCryptographicHash::Sha1);
    const qint64 size = file.size();
    while (file.pos() < size) {
        if (isInterruptionRequested())
            return;
        const QByteArray piece = file.read(qMin(maxPieceSize, size - file.pos()));
        if (piece.isEmpty())
            return fail("Cannot read file: "_L1);
        hash.addData(piece);
        if (sinceProgress.elapsed() > progressIntervalInMillis) {
            sinceProgress.restart();
            Q_EMIT progress(file.pos(), size);
        }
    }
    Q_EMIT finished(hash.result(), QString());
}
