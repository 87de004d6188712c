#pragma once

#include <QObject>

// Computes the SHA-1 digest of one file on the global thread pool. The file is synced to disk meanwhile, so
// that a power cut doesn't make the digest wrong. Deleting the calculator stops the work.
class FileHashCalculator : public QObject {
    Q_OBJECT

public:
    FileHashCalculator(const QString& filePath, QObject* parent);
    ~FileHashCalculator() override;

    void startAndDeleteWhenFinished();

Q_SIGNALS:
    // About twice a second.
    void progress(qint64 bytesProcessed, qint64 bytesTotal);
    // Once: the 20 bytes of the digest, or none and an error text.
    void finished(const QByteArray& result, const QString& errorString);

private:
    void onFinished(const QByteArray& result, const QString& errorString);

    QString m_filePath;
    qint64 m_taskId = -1;
};
