#include "ThreadLogLimit.h"

namespace {

thread_local ThreadLogLimit* currentLimit = nullptr;

} // namespace

ThreadLogLimit::ThreadLogLimit(int linesPerSecond) : m_linesPerSecond(linesPerSecond) {
    m_second.start();
    currentLimit = this;
}

ThreadLogLimit::~ThreadLogLimit() {
    currentLimit = nullptr;
}

ThreadLogLimit* ThreadLogLimit::current() {
    return currentLimit;
}

bool ThreadLogLimit::admitLine() {
    if (m_second.hasExpired(1000)) {
        m_second.start();
        m_lineCount = 0;
    }
    if (m_lineCount == m_linesPerSecond) {
        ++m_leftOutCount;
        return false;
    }
    ++m_lineCount;
    return true;
}
