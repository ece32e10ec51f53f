#pragma once

#include "Support/Fix.h"

namespace GameLogic {

using namespace Support;

/// What a hit's damage and push are multiplied by.
struct HitMultipliers {
    Fix Damage = Fix::One;
    Fix Pushback = Fix::One;

    void Add(Fix damageModifier, Fix pushbackModifier)
    {
        Damage += damageModifier;
        Pushback += pushbackModifier;
    }

    HitMultipliers& Multiply(const HitMultipliers& other)
    {
        Damage *= other.Damage;
        Pushback *= other.Pushback;
        return *this;
    }
};

} // namespace GameLogic
