#include "Report.h"

#include <QTextStream>

using namespace Qt::StringLiterals;

void print(const QString& job, const QString& measured, const QString& aim) {
    QTextStream(stdout) << job.leftJustified(62) << measured.leftJustified(24) << aim << '\n';
}
