#pragma once

#include <QObject>
#include <QTest>

#include <memory>

using TestFactory = std::unique_ptr<QObject> (*)();

// Adds a test class to the ones its program runs; one program holds all tests of a module.
class TestRegistration {
public:
    explicit TestRegistration(TestFactory factory);
};

int runRegisteredTests(const QStringList& arguments);

#define REGISTER_TEST(TestClass)                                                                             \
    static const TestRegistration registration##TestClass(                                                   \
        [] { return std::unique_ptr<QObject>(new TestClass); });
