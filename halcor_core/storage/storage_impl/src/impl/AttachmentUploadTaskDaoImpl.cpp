/*
 * Stores one row per attachment in ATTACHMENT_UPLOAD_TASK, so an upload and a download of the same
 * attachment can be recorded side by side. The constructor creates the table before any other
 * method can run. Values travel as bound parameters on the way in and come back through the row
 * function shared with downloads.
 */
#include "AttachmentUploadTaskDaoImpl.h"

#include "AttachmentTransferTaskRow.h"
#include "AttachmentUploadTask.h"
#include "DaoImplNeeds.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

AttachmentUploadTaskDaoImpl::AttachmentUploadTaskDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    // IF NOT EXISTS leaves an existing table as it is: a column added here would not reach
    // databases that already have the table.
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS ATTACHMENT_UPLOAD_TASK (ATTACHMENT_ID INTEGER PRIMARY KEY, "
        "FILE_PATH_NAME TEXT, STATE INTEGER NOT NULL, "
        "FOREIGN KEY (ATTACHMENT_ID) REFERENCES ATTACHMENT (ATTACHMENT_ID))"_s);
}

void AttachmentUploadTaskDaoImpl::insertOrReplaceAttachmentUploadTask(const AttachmentUploadTask& task) {
    // The values are bound to the question marks by position, so their order must follow the
    // column list.
    m_needs->exec("INSERT OR REPLACE INTO ATTACHMENT_UPLOAD_TASK (ATTACHMENT_ID, FILE_PATH_NAME, STATE) "
                  "VALUES (?, ?, ?)",
                  task.attachmentId(), task.filePathName(), task.state().value());
}

void AttachmentUploadTaskDaoImpl::deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) {
    m_needs->exec("DELETE FROM ATTACHMENT_UPLOAD_TASK WHERE ATTACHMENT_ID = ?", attachmentId);
}

AttachmentUploadTask
AttachmentUploadTaskDaoImpl::findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) {
    // An unknown attachment id yields a default-constructed task.
    return m_needs->find("SELECT * FROM ATTACHMENT_UPLOAD_TASK WHERE ATTACHMENT_ID = ?",
                         attachmentTransferTaskFromRow<AttachmentUploadTask>, attachmentId);
}

QList<AttachmentUploadTask> AttachmentUploadTaskDaoImpl::selectAllAttachmentUploadTasks() {
    return m_needs->select<QList<AttachmentUploadTask>>("SELECT * FROM ATTACHMENT_UPLOAD_TASK",
                                                        attachmentTransferTaskFromRow<AttachmentUploadTask>);
}

} // namespace storage_impl
