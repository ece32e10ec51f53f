#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Math/Vector2.h"

#include <random>
#include <vector>

namespace Client {

/// Touches the screen at random, with several fingers, some of which stay down.
class Toddler {
public:
    explicit Toddler(uint32_t seed) : _chance(seed) { }

    Engine::Routine Play(double seconds);
    /// Puts a hand on the screen, which stays there until the next touches.
    void RestHand();
    /// Touches the menu, or whatever closes the topmost screen or dialog. Some have their own ways out.
    Engine::Routine TouchWayHome();

    int Draw(int count) { return int(_chance() % uint32_t(count)); }

private:
    struct Finger {
        int Number;
        Engine::Vector2 From, To;
        int Frames;
        int Frame = 0;
    };

    void Act();
    Engine::Vector2 AnyPlace();
    Engine::Vector2 AnyButton();
    Engine::Vector2 WayHome();

    void Touch(Engine::Vector2 place) { Touch(place, place); }
    void Touch(Engine::Vector2 from, Engine::Vector2 to);
    void Move();
    Engine::Routine LetGo();

    std::mt19937 _chance;
    std::vector<Finger> _fingers;
};

} // namespace Client
