#pragma once

#include <QProcess>

// A process that ends with this one, even when this one crashes.
class ChildProcess : public QProcess {
public:
    ChildProcess();
};
