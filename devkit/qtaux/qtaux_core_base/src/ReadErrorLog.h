#pragma once

#include <QDebug>
#include <QHash>

// Logs what the readers of enumerations and records find wrong in received or stored bytes. A reader is
// shared by many records, so the line names the record's class in place of the reader's function.
class ReadErrorLog {
public:
    // While it lives, only the first error of each class on this thread is logged, and at its end how many
    // there were: a message of a few kilobytes can hold a million.
    class FirstOnly {
    public:
        FirstOnly();
        ~FirstOnly();
        FirstOnly(const FirstOnly&) = delete;
        FirstOnly& operator=(const FirstOnly&) = delete;

    private:
        friend class ReadErrorLog;
        FirstOnly* const m_outer;
        QHash<const char*, qint64> m_errorCounts; // by class name
    };

    template <class Record, class... Items>
    static void critical(const Items&... items) {
        if (const char* name = className<Record>(); isWorthLogging(name))
            (QMessageLogger(nullptr, 0, name).critical() << ... << items);
    }

private:
    template <class Record>
    static const char* className() {
        static const QByteArray name = lastTemplateArgument(Q_FUNC_INFO);
        return name.constData();
    }
    static QByteArray lastTemplateArgument(const QByteArray& functionInfo);
    static bool isWorthLogging(const char* className);
};
