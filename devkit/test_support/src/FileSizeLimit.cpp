/*
 * Lowers the limit for file sizes while the object lives.
 */
#include "FileSizeLimit.h"

#include <csignal>

FileSizeLimit::FileSizeLimit(qint64 size) {
    // By default, this signal would end the process at a write beyond the limit; ignored, the
    // write fails instead.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &m_oldLimit);
    // The hard limit stays, as an ordinary process could not raise it again.
    const rlimit limit{rlim_t(size), m_oldLimit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
}

FileSizeLimit::~FileSizeLimit() {
    setrlimit(RLIMIT_FSIZE, &m_oldLimit);
}
