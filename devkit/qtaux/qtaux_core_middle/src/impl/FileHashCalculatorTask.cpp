/*
 * Hashes a file piece by piece, syncing each piece to disk as it goes. It ends with one finished()
 * signal, with either a digest or an error, or silently when interrupted. An empty file skips the
 * loop and gets the digest of no bytes.
 */
#include "FileHashCalculatorTask.h"

#include <QCryptographicHash>
#include <QElapsedTimer>
#include <QFile>

#include <fcntl.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

// Behind a large file written at once, everybody else on that disk would have to wait.
bool syncPiece(const QFile& file, qint64 offset, qint64 size) {
    return sync_file_range(file.handle(), offset, size,
                           SYNC_FILE_RANGE_WAIT_BEFORE | SYNC_FILE_RANGE_WRITE |
                               SYNC_FILE_RANGE_WAIT_AFTER) == 0;
}

} // namespace

void FileHashCalculatorTask::runMonitored() {
    constexpr qint64 maxPieceSize = 10 * 1024 * 1024;
    constexpr qint64 progressIntervalInMillis = 500;

    QFile file(m_filePath);
    const auto fail = [this](QLatin1StringView what, const QString& reason) {
        Q_EMIT finished(QByteArray(), what + m_filePath + "; "_L1 + reason);
    };
    if (!file.open(QIODeviceBase::ReadOnly))
        return fail("Cannot open file: "_L1, file.errorString());

    QElapsedTimer sinceProgress;
    sinceProgress.start();
    QCryptographicHash hash(QCryptographicHash::Sha1);
    // Taken once: bytes appended later are not hashed, and a file that shrinks meanwhile ends in a
    // read error.
    const qint64 size = file.size();
    while (file.pos() < size) {
        if (isInterruptionRequested())
            return;
        // Saved before read() moves the position, since syncPiece() needs the start of the piece.
        const qint64 offset = file.pos();
        const QByteArray piece = file.read(qMin(maxPieceSize, size - offset));
        if (piece.isEmpty())
            return fail("Cannot read file: "_L1, file.errorString());
        if (!syncPiece(file, offset, piece.size()))
            return fail("Cannot sync file: "_L1, qt_error_string());
        hash.addData(piece);
        // Checked once per piece, so a file that is done within the interval reports no progress.
        if (sinceProgress.elapsed() > progressIntervalInMillis) {
            sinceProgress.restart();
            Q_EMIT progress(file.pos(), size);
        }
    }
    // sync_file_range() writes neither metadata nor the disk's own cache, so this must succeed
    // before the digest is reported.
    if (fdatasync(file.handle()) != 0)
        return fail("Cannot sync file: "_L1, qt_error_string());
    Q_EMIT finished(hash.result(), QString());
}
