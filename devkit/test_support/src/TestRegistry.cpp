/*
 * Collects the factories of test classes while static objects are initialized, then makes and runs
 * the tests from main().
 */
#include "TestRegistry.h"

#include <QStringList>

#include <vector>

namespace {

std::vector<TestFactory>& factories() {
    // Made at the first call, as registrations in other files may run before this file's own
    // statics are ready.
    static std::vector<TestFactory> list;
    return list;
}

} // namespace

TestRegistration::TestRegistration(TestFactory factory) {
    factories().push_back(factory);
}

int runRegisteredTests(const QStringList& arguments) {
    // "--only ClassName" picks one class; everything else is Qt Test's own.
    QStringList testArguments = arguments;
    QString onlyClass;
    if (const auto index = testArguments.indexOf(QStringLiteral("--only")); index >= 0) {
        // When no name follows, value() gives an empty one, and all classes run.
        onlyClass = testArguments.value(index + 1);
        testArguments.remove(index, qMin<qsizetype>(2, testArguments.size() - index));
    }

    int failures = 0;
    bool ranAny = false;
    for (const TestFactory create : factories()) {
        // The class name comes from the object, so one is made even for a class that is then
        // skipped.
        const auto test = create();
        if (!onlyClass.isEmpty() && onlyClass != QLatin1StringView(test->metaObject()->className()))
            continue;
        ranAny = true;
        failures += QTest::qExec(test.get(), testArguments);
    }
    // A misspelt name must not look like a success.
    if (!ranAny) {
        qCritical("There is no test class %s.", qPrintable(onlyClass));
        return 1;
    }
    // An exit status keeps just 8 bits, so 256 failures would read as 0.
    return qMin(failures, 100);
}
