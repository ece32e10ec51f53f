/*
 * Prints a vector and draws a random point as a radius and an angle.
 */
#include "Support/FixVector2.h"

#include <string>

namespace Support {

std::string FixVector2::ToString() const
{
    return "(" + _x.ToString() + ", " + _y.ToString() + ")";
}

FixVector2 FixVector2::RandomPointInsideUnitSphere(IRandom& random)
{
    // The order of the two draws decides which point a given random sequence yields.
    const Fix radius = Fix::RandomInclusive(random, Fix::Zero, Fix::One);
    const Fix angle = Fix::Random(random, Fix::Zero, Fix::Pi2);
    return FromRawAngle(angle.GetRaw()) * radius;
}

} // namespace Support
