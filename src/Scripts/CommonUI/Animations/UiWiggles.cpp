#include "CommonUI/Animations/UiAnimation.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Math/Random.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using Engine::DegreesToRadians;
using Engine::GradientNoise;
using Engine::Vector2;

// Small endless movements that follow a smooth noise.

/// Flickers.
class OpacityWiggle final : public UiAnimation {
    DESCRIBED_CLASS(OpacityWiggle, UiAnimation);

    void ShowFrame(float phase) override
    {
        const float alpha = _baseValue + (GradientNoise(phase, 0) - 0.5f) * _deviation;
        QorCore::UiTools::SetAlpha(Object().Require<Engine::Graphic>(), std::clamp(alpha, 0.0f, 1.0f));
    }

    float _baseValue = 1;
    float _deviation = 0;
};

DESCRIBE_CLASS(OpacityWiggle)
{
    describe.Field("base", &OpacityWiggle::_baseValue).Field("deviation", &OpacityWiggle::_deviation);
}

/// Turns back and forth, in degrees.
class RotationWiggle final : public UiAnimation {
    DESCRIBED_CLASS(RotationWiggle, UiAnimation);

    void ShowFrame(float phase) override
    {
        Object().SetLocalEulerAngles({0, 0, _baseAngle + (GradientNoise(phase, 0) - 0.5f) * _deviation});
    }

    float _baseAngle = 0;
    float _deviation = 0;
};

DESCRIBE_CLASS(RotationWiggle)
{
    describe.Field("base", &RotationWiggle::_baseAngle).Field("deviation", &RotationWiggle::_deviation);
}

/// Grows and shrinks within a range for each axis.
class ScaleWiggle final : public UiAnimation {
    DESCRIBED_CLASS(ScaleWiggle, UiAnimation);

    void ShowFrame(float phase) override
    {
        const auto scale = [this](Vector2 range, float noise) {
            const float part = _onlyExtremeValues ? (noise < 0.5f ? 0.0f : 1.0f) : std::clamp(noise, 0.0f, 1.0f);
            return std::lerp(range.X, range.Y, part);
        };
        const float x = scale(_xRange, GradientNoise(phase, 0));
        Object().SetLocalScale({x, _preserveAspect ? x : scale(_yRange, GradientNoise(0, phase)), 1});
    }

    Vector2 _xRange = Vector2::One;
    Vector2 _yRange = Vector2::One;
    bool _onlyExtremeValues = false;
    /// Both axes use the range of x.
    bool _preserveAspect = false;
};

DESCRIBE_CLASS(ScaleWiggle)
{
    describe.Field("x", &ScaleWiggle::_xRange)
        .Field("y", &ScaleWiggle::_yRange)
        .Field("jumps", &ScaleWiggle::_onlyExtremeValues)
        .Field("even", &ScaleWiggle::_preserveAspect);
}

/// Moves around its place, or within a sector around it.
class PositionWiggle final : public UiAnimation {
    DESCRIBED_CLASS(PositionWiggle, UiAnimation);

    void ShowFrame(float phase) override { Object().SetLocalPosition(PlaceAt(phase)); }

    Vector2 PlaceAt(float phase) const
    {
        // Centres the noise, whose mean is a little below 0.5.
        constexpr float PerlinBias = 0.0345f;
        const auto way = [this](float x, float y) { return (GradientNoise(x, y) - 0.5f + PerlinBias) * _amplitude; };
        const Vector2 place {way(0.8f * phase, 0.2f * phase), way(-0.2f * phase, 0.8f * phase)};
        const float distance = place.Length();
        const Vector2 direction = distance > 0.00001f ? place / distance : Vector2();
        if (_angularFillRatio >= 1)
            return place + direction * _offset;
        // Clockwise from the top, scaled down to the sector around the principal angle.
        const float angle = std::copysign(std::acos(direction.Y), direction.X);
        const float turned = _angularFillRatio * angle + _principalAngle * DegreesToRadians;
        return Vector2 {std::sin(turned), std::cos(turned)} * (distance + _offset);
    }

    float _amplitude = 0;
    /// The smallest distance from the middle.
    float _offset = 0;
    /// Degrees.
    float _principalAngle = 0;
    /// The size of the sector; 1 is the full circle.
    float _angularFillRatio = 1;
};

DESCRIBE_CLASS(PositionWiggle)
{
    describe.Field("amplitude", &PositionWiggle::_amplitude)
        .Field("offset", &PositionWiggle::_offset)
        .Field("angle", &PositionWiggle::_principalAngle)
        .Field("sector", &PositionWiggle::_angularFillRatio);
}

} // namespace Client
