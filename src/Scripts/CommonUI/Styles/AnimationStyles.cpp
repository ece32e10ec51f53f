/*
 * Binds the shared animation settings to the field names of their data asset and gives access to
 * the loaded asset. AnimationData is described on its own because the fields of the class are
 * records of that type.
 */
#include "CommonUI/Styles/AnimationStyles.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

using AnimationData = AnimationStyles::AnimationData;

DESCRIBE_RECORD(AnimationData)
{
    describe.Field("seconds", &AnimationData::Duration).Field("curve", &AnimationData::AnimationCurve);
}

DESCRIBE_CLASS(AnimationStyles)
{
    // Several names differ from their members, such as "bell" for BellCurve and "fanX" for
    // FanLayoutXPositionCurve.
    describe.Field("buttonScale", &AnimationStyles::ButtonScaleAnimation)
        .Field("slider", &AnimationStyles::SliderAnimation)
        .Field("dialogScaleReveal", &AnimationStyles::DialogScaleRevealAnimation)
        .Field("dialogSlideUpReveal", &AnimationStyles::DialogSlideUpRevealAnimation)
        .Field("dialogDimmerFade", &AnimationStyles::DialogDimmerFadeAnimation)
        .Field("infoBoxReveal", &AnimationStyles::InfoBoxRevealAnimation)
        .Field("bell", &AnimationStyles::BellCurve)
        .Field("overshoot", &AnimationStyles::Overshoot)
        .Field("bounce", &AnimationStyles::Bounce)
        .Field("fanX", &AnimationStyles::FanLayoutXPositionCurve)
        .Field("fanY", &AnimationStyles::FanLayoutYPositionCurve);
}

const AnimationStyles& AnimationStyles::Instance()
{
    // The handle is a temporary, but the reference is to the asset itself. Nothing is cached here,
    // so each call asks the resources again.
    return *Engine::Handle(
        Engine::World::Current().Resources().LoadForGood<AnimationStyles>("UiStyles/AnimationStyles"));
}

} // namespace Client
