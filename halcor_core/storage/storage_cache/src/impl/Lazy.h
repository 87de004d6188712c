#pragma once

#include <functional>
#include <optional>

namespace storage_cache_impl {

// Data that is read when it is first used, and again after clear().
template <class Data>
class Lazy {
public:
    explicit Lazy(std::function<Data()> read) : m_read(std::move(read)) {}

    Data& operator*() {
        if (!m_data)
            m_data.emplace(m_read());
        return *m_data;
    }
    Data* operator->() { return &**this; }

    const std::optional<Data>& loaded() const { return m_data; }
    void clear() { m_data.reset(); }

private:
    std::function<Data()> m_read;
    std::optional<Data> m_data;
};

} // namespace storage_cache_impl
