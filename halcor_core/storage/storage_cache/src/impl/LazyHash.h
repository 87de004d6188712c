#pragma once

#include <QHash>

#include <functional>

namespace storage_cache_impl {

// Values that are read when they are first asked for, and again after they were removed.
template <class Key, class Value>
class LazyHash : public QHash<Key, Value> {
public:
    explicit LazyHash(std::function<Value(const Key&)> read) : m_read(std::move(read)) {}

    const Value& get(const Key& key) {
        if (const Value* value = findLoaded(key))
            return *value;
        return *this->insert(key, m_read(key));
    }

    // For changes in place. Null when nobody asked for it yet: then there is nothing to change.
    Value* findLoaded(const Key& key) {
        const auto position = this->find(key);
        return position == this->end() ? nullptr : &*position;
    }

private:
    std::function<Value(const Key&)> m_read;
};

} // namespace storage_cache_impl
