#pragma once

#include <QElapsedTimer>

// For threads whose log lines strangers can provoke. While it lives, ApplicationLogger writes at most so
// many lines a second for the thread that made it, and tells in the next one how many it left out.
class ThreadLogLimit {
public:
    explicit ThreadLogLimit(int linesPerSecond);
    ~ThreadLogLimit();
    ThreadLogLimit(const ThreadLogLimit&) = delete;
    ThreadLogLimit& operator=(const ThreadLogLimit&) = delete;

    // Null when the calling thread has none.
    static ThreadLogLimit* current();

    // False when the next line has to be left out.
    bool admitLine();
    int takeLeftOutCount() { return std::exchange(m_leftOutCount, 0); }

private:
    const int m_linesPerSecond;
    QElapsedTimer m_second;
    int m_lineCount = 0;
    int m_leftOutCount = 0;
};
