#pragma once

#include "Storage.h"

// Answers from memory and writes through to the storage it wraps.
class StorageCache : public Storage {
public:
    // Takes the storage over.
    static StorageCache* createImpl(Storage* storage, QObject* parent);

    using Storage::Storage;

    // Everything the cache holds, in one line.
    virtual QString toString() const = 0;
};
