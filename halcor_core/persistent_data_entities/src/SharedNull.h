#pragma once

#include <QSharedDataPointer>

// The one default-made Data that all null records of a class share.
template <class Data>
const QSharedDataPointer<Data>& sharedNull() {
    static const QSharedDataPointer<Data> null(new Data);
    return null;
}
