#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Immutable bytes, shared without copying by all who hold a part of them.
class FileBytes {
public:
    FileBytes() = default;
    FileBytes(std::string bytes) : FileBytes(std::make_shared<const std::string>(std::move(bytes))) { }
    FileBytes(std::vector<uint8_t> bytes)
        : FileBytes(std::make_shared<const std::vector<uint8_t>>(std::move(bytes))) { }
    /// The bytes stay valid as long as the owner lives.
    FileBytes(std::shared_ptr<const void> owner, const void* data, size_t size)
        : _owner(std::move(owner)), _data(static_cast<const uint8_t*>(data)), _size(size)
    {
    }

    const uint8_t* Data() const { return _data; }
    size_t Size() const { return _size; }
    std::string_view Text() const { return {reinterpret_cast<const char*>(_data), _size}; }

    /// Removes and returns so many bytes from the front, or all when there are fewer.
    FileBytes TakeFront(size_t count)
    {
        FileBytes front(_owner, _data, std::min(count, _size));
        _data += front.Size();
        _size -= front.Size();
        return front;
    }

private:
    template <typename T>
    explicit FileBytes(std::shared_ptr<const T> bytes) : FileBytes(bytes, bytes->data(), bytes->size())
    {
    }

    std::shared_ptr<const void> _owner;
    const uint8_t* _data = nullptr;
    size_t _size = 0;
};

} // namespace Engine
