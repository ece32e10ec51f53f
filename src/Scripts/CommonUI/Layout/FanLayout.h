#pragma once

#include "Engine/Core/Component.h"

namespace Client {

/// Arranges its object's children like a hand of cards when it is enabled.
class FanLayout final : public Engine::Component {
    DESCRIBED_CLASS(FanLayout, Engine::Component);

public:
    void CalculateLayout();

protected:
    void OnEnable() override { CalculateLayout(); }

private:
    /// Of the first child, in degrees; the last one leans as far to the other side.
    float _maxRotation = 10;
    float _fanWidth = 500;
    float _fanHeight = 10;
};

} // namespace Client
