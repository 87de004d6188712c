#pragma once

#include "ToStringHelper.h"

// What the records of a queued download and of a queued upload have in common.
template <class State>
class AttachmentTransferTask {
public:
    AttachmentTransferTask() = default;
    AttachmentTransferTask(qint64 attachmentId, const QString& filePathName, const State& state)
        : m_isNull(false), m_attachmentId(attachmentId), m_filePathName(filePathName), m_state(state) {}

    bool isNull() const { return m_isNull; }
    qint64 attachmentId() const { return m_attachmentId; }
    const QString& filePathName() const { return m_filePathName; }
    const State& state() const { return m_state; }

protected:
    QString describe(const char* functionInfo) const {
        return ToStringHelper::forMethod(functionInfo)
            .append("m_isNull", m_isNull)
            .append("m_attachmentId", m_attachmentId)
            .append("m_filePathName", m_filePathName)
            .append("m_state.name()", m_state)
            .toString();
    }

private:
    bool m_isNull = true;
    qint64 m_attachmentId = 0;
    QString m_filePathName;
    State m_state;
};
