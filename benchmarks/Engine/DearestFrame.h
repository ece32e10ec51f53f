#pragma once

#include "Engine/HeadlessWorld.h"
#include "Figures.h"

#include <cmath>

namespace Engine {

/// The longest frame in seconds while something happens, which players feel as a hitch. The function starts it in a new
/// world and returns a function that says when it is over; the next frame still counts. The result is the lowest of
/// several runs, since a busy machine disturbs single frames most.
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
