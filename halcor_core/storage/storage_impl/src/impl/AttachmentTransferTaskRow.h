#pragma once

#include "SQLiteStatementWrapper.h"

namespace storage_impl {

// The tables of uploads and downloads have the same columns.
template <class Task>
Task attachmentTransferTaskFromRow(SQLiteStatementWrapper* row) {
    using State = std::decay_t<decltype(Task().state())>;
    const qint64 attachmentId = row->nextInt64();
    const QString filePathName = row->nextString();
    return Task(attachmentId, filePathName, State::fromInt(row->nextInt32()));
}

} // namespace storage_impl
