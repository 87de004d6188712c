#pragma once

#include <QtGlobal>

#include <sys/resource.h>

// Works like a disk that is full: every file of this process ends there.
class FileSizeLimit {
public:
    explicit FileSizeLimit(qint64 size);
    ~FileSizeLimit();
    FileSizeLimit(const FileSizeLimit&) = delete;
    FileSizeLimit& operator=(const FileSizeLimit&) = delete;

private:
    rlimit m_oldLimit;
};
