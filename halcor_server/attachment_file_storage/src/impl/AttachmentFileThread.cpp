/*
 * Creates the pool, hands it to the worker thread and announces the end to waiting tasks.
 */
#include "AttachmentFileThread.h"

using namespace Qt::StringLiterals;

namespace attachment_file_storage_impl {

AttachmentFileThread::AttachmentFileThread(const QString& attachmentsDirPath, QObject* parent)
    : QObject(parent),
      m_files(new AttachmentFilePool(attachmentsDirPath)),
      m_thread(u"AttachmentFileThread"_s, m_files) {}

AttachmentFileThread::~AttachmentFileThread() {
    // The members go after this body, m_thread first as the last declared, so the flag is set
    // before the thread is taken down.
    m_isEnding = true;
}

} // namespace attachment_file_storage_impl
