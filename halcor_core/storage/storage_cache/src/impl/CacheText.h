#pragma once

#include "StringUtil.h"

namespace storage_cache_impl {

// The debug text of a cache that only tells how much it holds, for use with Q_FUNC_INFO.
inline QString cacheText(const char* functionInfo, qsizetype size) {
    return StringUtil::shortClassNameFromFullMethodName(QString::fromLatin1(functionInfo)) + u'[' +
           QString::number(size) + u']';
}

} // namespace storage_cache_impl
