#pragma once

#include "AttachmentFilePool.h"
#include "WorkerThread.h"

#include <QPointer>

#include <atomic>

namespace attachment_file_storage_impl {

// Works on files while the main thread goes on, one task after the other.
class AttachmentFileThread : public QObject {
public:
    AttachmentFileThread(const QString& attachmentsDirPath, QObject* parent);
    // Tasks that somebody hears of are not started any more; the others are finished.
    ~AttachmentFileThread() override;

    void perform(const std::function<void(AttachmentFilePool* files)>& task) {
        QMetaObject::invokeMethod(m_files, [this, task] { task(m_files); });
    }

    // Tells the receiver on the main thread what the task has given.
    template <class Task, class Then>
    void perform(const Task& task, QObject* receiver, const Then& then) {
        perform([this, task, then, receiver = QPointer<QObject>(receiver)](AttachmentFilePool* files) {
            if (m_isEnding)
                return;
            QMetaObject::invokeMethod(this, [then, receiver, outcome = task(files)] {
                if (receiver)
                    then(outcome);
            });
        });
    }

private:
    AttachmentFilePool* const m_files;
    std::atomic<bool> m_isEnding = false;
    WorkerThread m_thread;
};

} // namespace attachment_file_storage_impl
