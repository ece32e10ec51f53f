/*
 * Spreads the children evenly over a fan, by index from 0 to 1, and lets two curves from the
 * shared AnimationStyles bend their positions.
 */
#include "CommonUI/Layout/FanLayout.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(FanLayout)
{
    describe.Field("rotation", &FanLayout::_maxRotation)
        .Field("width", &FanLayout::_fanWidth)
        .Field("height", &FanLayout::_fanHeight);
}

void FanLayout::CalculateLayout()
{
    const AnimationStyles& styles = AnimationStyles::Instance();
    const int last = Object().ChildCount() - 1;
    for (int i = 0; i <= last; ++i) {
        // A single card stands upright in the middle.
        const float place = last ? float(i) / float(last) : 0.5f;
        Engine::SceneObject& child = Object().Child(i);
        child.SetLocalPosition({(place - 0.5f) * _fanWidth * styles.FanLayoutXPositionCurve.CurvePhase(place),
            styles.FanLayoutYPositionCurve.CurvePhase(place) * _fanHeight, 0});
        // Five children with a rotation of 10 get 10, 5, 0, -5 and -10 degrees; a single one gets
        // 0, as its place is 0.5.
        child.SetEulerAngles({0, 0, _maxRotation * (1 - 2 * place)});
    }
}

} // namespace Client
