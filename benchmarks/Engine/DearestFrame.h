#pragma once

#include "Engine/HeadlessWorld.h"
#include "Figures.h"

#include <cmath>

namespace Engine {

/// The seconds of the longest frame while something happens, which players feel as a hitch. The function starts it in a
/// new world and gives what tells when it is over; the frame after that counts too. It happens several times, and the
/// calmest one is taken: a noisy machine disturbs single frames most.
inline double DearestFrame(const std::function<std::function<bool()>(HeadlessWorld& world)>& start)
{
    constexpr int Rounds = 9;
    double best = INFINITY;
    for (int round = 0; round < Rounds; ++round) {
        HeadlessWorld world;
        const std::function<bool()> isOver = start(world);
        double dearest = 0;
        for (bool wasOver = false; !wasOver;) {
            wasOver = isOver();
            dearest = std::max(dearest, SecondsOf([&] { world.Frame(); }));
        }
        best = std::min(best, dearest);
    }
    return best;
}

} // namespace Engine
