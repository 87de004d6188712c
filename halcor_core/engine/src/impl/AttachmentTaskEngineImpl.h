/*
 * Keeps the upload and download tasks of attachments, at most one of each kind per attachment, and
 * announces their changes. The logic is written once, in a template; a struct of types and member
 * pointers tells it which DAO, events and log texts to use. The two concrete engines forward their
 * interface methods to it. A change first looks up the stored task, then writes, then announces,
 * so listeners find the new state in the storage. A request that does not fit the stored state is
 * logged and dropped without an event.
 */
#pragma once

#include "Attachment.h"
#include "AttachmentDownloadTaskEngine.h"
#include "AttachmentTaskEngineEvents.h"
#include "AttachmentUploadTaskEngine.h"
#include "Storage.h"
#include "SubEngine.h"

namespace engine_impl {

// Binds the shared template to upload tasks. DownloadTasks has to offer the same names, as the
// template reaches both through them; a new kind of task would need a struct with this full set.
struct UploadTasks {
    using Interface = AttachmentUploadTaskEngine;
    using Task = AttachmentUploadTask;
    using CreatedEvent = AttachmentUploadTaskCreatedEngineEvent;
    using UpdatedEvent = AttachmentUploadTaskUpdatedEngineEvent;
    using DeletedEvent = AttachmentUploadTaskDeletedEngineEvent;

    // Pointers to member functions, not calls: this one is applied to the storage and yields the
    // DAO, the ones below are applied to that DAO.
    static constexpr auto dao = &Storage::attachmentUploadTaskDao;
    static constexpr auto insertOrReplace = &AttachmentUploadTaskDao::insertOrReplaceAttachmentUploadTask;
    static constexpr auto remove = &AttachmentUploadTaskDao::deleteAttachmentUploadTaskByAttachmentId;
    static constexpr auto find = &AttachmentUploadTaskDao::findAttachmentUploadTaskByAttachmentId;
    static constexpr auto selectAll = &AttachmentUploadTaskDao::selectAllAttachmentUploadTasks;

    static constexpr const char* alreadyCreatedText =
        "AttachmentUploadTask is already created for this attachment:";
    static constexpr const char* notFoundText = "AttachmentUploadTask not found by attachmentId=";
};

// The counterpart of UploadTasks for downloads, name by name.
struct DownloadTasks {
    using Interface = AttachmentDownloadTaskEngine;
    using Task = AttachmentDownloadTask;
    using CreatedEvent = AttachmentDownloadTaskCreatedEngineEvent;
    using UpdatedEvent = AttachmentDownloadTaskUpdatedEngineEvent;
    using DeletedEvent = AttachmentDownloadTaskDeletedEngineEvent;

    static constexpr auto dao = &Storage::attachmentDownloadTaskDao;
    static constexpr auto insertOrReplace = &AttachmentDownloadTaskDao::insertOrReplaceAttachmentDownloadTask;
    static constexpr auto remove = &AttachmentDownloadTaskDao::deleteAttachmentDownloadTaskByAttachmentId;
    static constexpr auto find = &AttachmentDownloadTaskDao::findAttachmentDownloadTaskByAttachmentId;
    static constexpr auto selectAll = &AttachmentDownloadTaskDao::selectAllAttachmentDownloadTasks;

    static constexpr const char* alreadyCreatedText =
        "AttachmentDownloadTask is already created for this attachment:";
    static constexpr const char* notFoundText = "AttachmentDownloadTask not found by attachmentId=";
};

// What uploads and downloads have in common.
template <class Tasks>
class AttachmentTaskEngineImpl : public SubEngine<typename Tasks::Interface> {
public:
    using SubEngine<typename Tasks::Interface>::SubEngine;

protected:
    using Task = typename Tasks::Task;

    // Stores a first task for an existing attachment. The attachment is looked up not just as a
    // check: the created event carries it along with the task.
    void createTask(const Task& task) {
        const Attachment attachment =
            this->m_storage->attachmentDao()->findAttachmentByAttachmentId(task.attachmentId());
        if (attachment.isNull()) {
            qCritical() << "Attachment not found by attachmentId=" << task.attachmentId();
            return;
        }
        // The write below replaces an existing row, so without this check a second task would
        // silently overwrite the first and its progress.
        if (!findTask(task.attachmentId()).isNull()) {
            qCritical() << Tasks::alreadyCreatedText << attachment.toString();
            return;
        }
        (dao()->*Tasks::insertOrReplace)(task);
        this->announce(typename Tasks::CreatedEvent(task, attachment));
    }

    // Replaces the stored task with this one as a whole, matched by attachment id; fields the
    // caller has not filled in are not merged from the old task.
    void updateTask(const Task& task) {
        // Read before the write, as the event carries both states. It also keeps the
        // insert-or-replace from creating a task that was never announced as created.
        const Task oldTask = findTask(task.attachmentId());
        if (oldTask.isNull()) {
            qCritical() << Tasks::notFoundText << task.attachmentId();
            return;
        }
        (dao()->*Tasks::insertOrReplace)(task);
        this->announce(typename Tasks::UpdatedEvent(task, oldTask));
    }

    void deleteTask(qint64 attachmentId) {
        // Fetched while it still exists, since the deleted event carries the whole task and not
        // just its id.
        const Task task = findTask(attachmentId);
        if (task.isNull()) {
            qCritical() << Tasks::notFoundText << attachmentId;
            return;
        }
        (dao()->*Tasks::remove)(attachmentId);
        this->announce(typename Tasks::DeletedEvent(task));
    }

    // Deletes the tasks that exist for these attachments and passes over ids without one. For ids
    // 5 and 7 with tasks stored for 7 and 9, task 7 goes, 9 stays and 5 is ignored.
    void deleteTasks(const FlatSet<qint64>& attachmentIds) {
        if (attachmentIds.isEmpty())
            return;
        // Starting from the stored tasks keeps deleteTask() from logging an error for an
        // attachment that has no task, which is normal here.
        for (const Task& task : allTasks()) {
            if (attachmentIds.contains(task.attachmentId()))
                deleteTask(task.attachmentId());
        }
    }

    // Returns a null task when there is none; the methods above rely on that.
    Task findTask(qint64 attachmentId) const { return (dao()->*Tasks::find)(attachmentId); }
    QList<Task> allTasks() const { return (dao()->*Tasks::selectAll)(); }

private:
    // Asks the storage anew at each call. The explicit this is needed because the base class
    // depends on the template parameter.
    auto* dao() const { return (this->m_storage->*Tasks::dao)(); }
};

class AttachmentUploadTaskEngineImpl : public AttachmentTaskEngineImpl<UploadTasks> {
public:
    using AttachmentTaskEngineImpl::AttachmentTaskEngineImpl;

    void createAttachmentUploadTask(const AttachmentUploadTask& task) override { createTask(task); }
    void updateAttachmentUploadTask(const AttachmentUploadTask& task) override { updateTask(task); }
    void deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) override { deleteTask(attachmentId); }
    void deleteAttachmentUploadTasksByAttachmentIds(const FlatSet<qint64>& attachmentIds) override {
        deleteTasks(attachmentIds);
    }

    AttachmentUploadTask findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) const override {
        return findTask(attachmentId);
    }
    QList<AttachmentUploadTask> attachmentUploadTasks() const override { return allTasks(); }
};

// Unlike the upload engine it has a constructor of its own, which starts the hourly search for
// dangling tasks.
class AttachmentDownloadTaskEngineImpl : public AttachmentTaskEngineImpl<DownloadTasks> {
public:
    AttachmentDownloadTaskEngineImpl(Storage* storage, EngineImpl* engine);

    void createAttachmentDownloadTask(const AttachmentDownloadTask& task) override { createTask(task); }
    void updateAttachmentDownloadTask(const AttachmentDownloadTask& task) override { updateTask(task); }
    void deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) override {
        deleteTask(attachmentId);
    }
    void deleteAttachmentDownloadTasksByAttachmentIds(const FlatSet<qint64>& attachmentIds) override {
        deleteTasks(attachmentIds);
    }
    void deleteDanglingAttachmentDownloadTasks() override;

    AttachmentDownloadTask findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) const override {
        return findTask(attachmentId);
    }
    QList<AttachmentDownloadTask> attachmentDownloadTasks() const override { return allTasks(); }

private:
    // True for a completed task whose file no longer agrees with the attachment record; tasks in
    // other states are never dangling.
    bool isDangling(const AttachmentDownloadTask& task) const;
};

} // namespace engine_impl
