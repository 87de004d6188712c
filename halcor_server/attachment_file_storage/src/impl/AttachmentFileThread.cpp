#include "AttachmentFileThread.h"

using namespace Qt::StringLiterals;

namespace attachment_file_storage_impl {

AttachmentFileThread::AttachmentFileThread(const QString& attachmentsDirPath, QObject* parent)
    : QObject(parent), m_files(new AttachmentFilePool(attachmentsDirPath)) {
    m_thread.setObjectName("AttachmentFileThread"_L1);
    m_files->moveToThread(&m_thread);
    connect(&m_thread, &QThread::finished, m_files, &QObject::deleteLater);
    m_thread.start();
}

AttachmentFileThread::~AttachmentFileThread() {
    m_isEnding = true;
    perform([this](AttachmentFilePool*) { m_thread.quit(); }); // behind everything else
    m_thread.wait();
}

} // namespace attachment_file_storage_impl
