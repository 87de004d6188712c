#include "CrashReporter.h"

#include <QDebug>
#include <QDir>

#include <array>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <sys/prctl.h>
#include <unistd.h>

namespace {

constexpr int MaxFrameCount = 100;
constexpr unsigned MaxReportSeconds = 10;

int directoryDescriptor = -1;
std::atomic_flag hasCrashed;

// The thread may have crashed in the middle of any function, with any lock held. From here to the handler's
// end only functions are called that don't mind.

using FileName = std::array<char, sizeof("0000-00-00_00-00-00-000.txt")>;

// Of the present time, in UTC.
FileName createFileName() {
    using namespace std::chrono;
    const auto now = floor<milliseconds>(system_clock::now());
    const auto today = floor<days>(now);
    const year_month_day date(today);
    const hh_mm_ss time(now - today);

    FileName name = std::to_array("0000-00-00_00-00-00-000.txt");
    const auto write = [&name](size_t lastDigit, auto number) {
        for (size_t digit = lastDigit; number > 0; --digit, number /= 10)
            name[digit] = char('0' + number % 10);
    };
    write(3, int(date.year()));
    write(6, unsigned(date.month()));
    write(9, unsigned(date.day()));
    write(12, time.hours().count());
    write(15, time.minutes().count());
    write(18, time.seconds().count());
    write(22, time.subseconds().count());
    return name;
}

void writeText(int file, const char* text) {
    [[maybe_unused]] const ssize_t written = write(file, text, strlen(text));
}

void writeReport(int file, int signal, void* const* frames, int frameCount) {
    char threadName[16] = {};
    prctl(PR_GET_NAME, threadName);
    writeText(file, sigdescr_np(signal));
    writeText(file, " in thread ");
    writeText(file, threadName);
    writeText(file, "\n\n");
    backtrace_symbols_fd(frames, frameCount, file);
}

void onCrash(int signal) {
    // When several threads crash, the first one tells, and takes the others along.
    while (hasCrashed.test_and_set())
        pause();
    alarm(MaxReportSeconds); // it may wait for a lock that never comes free

    void* frames[MaxFrameCount];
    const int frameCount = backtrace(frames, MaxFrameCount);
    const int file =
        openat(directoryDescriptor, createFileName().data(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file >= 0)
        writeReport(file, signal, frames, frameCount);
    writeReport(STDERR_FILENO, signal, frames, frameCount);
    abort();
}

} // namespace

void CrashReporter::install(const QString& directory) {
    const QByteArray path = QFile::encodeName(directory);
    if (QDir().mkpath(directory))
        directoryDescriptor = open(path.constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (directoryDescriptor < 0)
        qCritical() << "Cannot open the directory for crash reports:" << directory;

    void* frame;
    backtrace(&frame, 1); // its first call takes memory

    struct sigaction action = {};
    action.sa_handler = onCrash;
    action.sa_flags = SA_ONSTACK;
    constexpr int signals[] = {SIGSEGV, SIGILL, SIGFPE, SIGBUS};
    // Blocked in the handler, so that its own crash ends the process.
    for (const int signal : signals)
        sigaddset(&action.sa_mask, signal);
    for (const int signal : signals)
        sigaction(signal, &action, nullptr);
}
