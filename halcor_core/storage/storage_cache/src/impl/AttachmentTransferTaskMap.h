#pragma once

#include <QMap>

namespace storage_cache_impl {

// Upload or download tasks by the ids of their attachments.
template <class Task>
class AttachmentTransferTaskMap : public QMap<qint64, Task> {
public:
    explicit AttachmentTransferTaskMap(const QList<Task>& tasks) {
        for (const Task& task : tasks)
            insertTask(task);
    }

    void insertTask(const Task& task) { this->insert(task.attachmentId(), task); }
};

} // namespace storage_cache_impl
