/*
 * Stores one row per attachment in ATTACHMENT_DOWNLOAD_TASK: a file path and a state kept as an
 * integer. The constructor creates the table, so the other methods can rely on it. Writes go
 * through exec, which first restores lost ids; reads build their tasks with the row function
 * shared with uploads.
 */
#include "AttachmentDownloadTaskDaoImpl.h"

#include "AttachmentDownloadTask.h"
#include "AttachmentTransferTaskRow.h"
#include "DaoImplNeeds.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

AttachmentDownloadTaskDaoImpl::AttachmentDownloadTaskDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    // SELECT * delivers the columns in this order and the row function reads them by position, so
    // both must change together.
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS ATTACHMENT_DOWNLOAD_TASK (ATTACHMENT_ID INTEGER PRIMARY KEY, "
        "FILE_PATH_NAME TEXT, STATE INTEGER NOT NULL, "
        "FOREIGN KEY (ATTACHMENT_ID) REFERENCES ATTACHMENT (ATTACHMENT_ID))"_s);
}

void AttachmentDownloadTaskDaoImpl::insertOrReplaceAttachmentDownloadTask(
    const AttachmentDownloadTask& task) {
    // The attachment id is the primary key, so a second task for attachment 5 replaces the first.
    m_needs->exec("INSERT OR REPLACE INTO ATTACHMENT_DOWNLOAD_TASK (ATTACHMENT_ID, FILE_PATH_NAME, STATE) "
                  "VALUES (?, ?, ?)",
                  task.attachmentId(), task.filePathName(), task.state().value());
}

void AttachmentDownloadTaskDaoImpl::deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) {
    m_needs->exec("DELETE FROM ATTACHMENT_DOWNLOAD_TASK WHERE ATTACHMENT_ID = ?", attachmentId);
}

AttachmentDownloadTask
AttachmentDownloadTaskDaoImpl::findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) {
    // Without a row this returns a default-constructed task, not an error.
    return m_needs->find("SELECT * FROM ATTACHMENT_DOWNLOAD_TASK WHERE ATTACHMENT_ID = ?",
                         attachmentTransferTaskFromRow<AttachmentDownloadTask>, attachmentId);
}

QList<AttachmentDownloadTask> AttachmentDownloadTaskDaoImpl::selectAllAttachmentDownloadTasks() {
    return m_needs->select<QList<AttachmentDownloadTask>>(
        "SELECT * FROM ATTACHMENT_DOWNLOAD_TASK", attachmentTransferTaskFromRow<AttachmentDownloadTask>);
}

} // namespace storage_impl
