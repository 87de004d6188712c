#include <QCoreApplication>
#include <QLoggingCategory>

#include <benchmark/benchmark.h>

#include <clocale>

int main(int argc, char** argv) {
    // Never ends, as it has to outlive what benchmarks keep for each other, but not parts of Qt.
    new QCoreApplication(argc, argv);
    // With a decimal comma, the library can't read its own options.
    std::setlocale(LC_NUMERIC, "C");
    QLoggingCategory::setFilterRules(QStringLiteral("*.debug=false"));
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
