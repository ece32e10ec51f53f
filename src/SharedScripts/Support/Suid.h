#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

namespace Support {

/// The id that a battle hands out to an entity: 0, 1, 2 and so on; -1 is no entity.
class Suid {
public:
    Suid() = default;
    explicit constexpr Suid(int32_t id) : _id(id) { }

    constexpr int32_t ToInt() const { return _id; }
    std::string ToString() const { return std::to_string(_id); }

    friend constexpr auto operator<=>(Suid a, Suid b) = default;

private:
    int32_t _id = 0;
};

} // namespace Support

template <> struct std::hash<Support::Suid> {
    size_t operator()(Support::Suid id) const { return size_t(id.ToInt()); }
};
