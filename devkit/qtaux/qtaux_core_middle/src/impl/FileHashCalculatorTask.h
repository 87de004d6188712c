#pragma once

#include "SmartRunnable.h"

#include <QObject>

// Lives on a pool thread and never touches its calculator: the two meet in queued signals only.
class FileHashCalculatorTask : public QObject, public SmartRunnable {
    Q_OBJECT

public:
    explicit FileHashCalculatorTask(const QString& filePath) : m_filePath(filePath) {}

Q_SIGNALS:
    void progress(qint64 bytesProcessed, qint64 bytesTotal);
    void finished(QByteArray result, QString errorString);

protected:
    void runMonitored() override;

private:
    QString m_filePath;
};
