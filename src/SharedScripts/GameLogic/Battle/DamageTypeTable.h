#pragma once

#include "GameLogic/Enums.h"
#include "Support/Exception.h"

#include <array>

namespace GameLogic {

/// One value for each damage type. The type may come from outside with any number, so it is checked.
template <typename T> class DamageTypeTable {
public:
    const T& operator[](DamageType type) const { return _values[Check(type)]; }
    T& operator[](DamageType type) { return _values[Check(type)]; }

private:
    static constexpr int Count = int(DamageType::Water) + 1;

    static size_t Check(DamageType type)
    {
        if (unsigned(type) >= unsigned(Count)) [[unlikely]]
            ThrowIndexOutOfRange(int(type), Count);
        return size_t(type);
    }

    std::array<T, Count> _values {};
};

} // namespace GameLogic
