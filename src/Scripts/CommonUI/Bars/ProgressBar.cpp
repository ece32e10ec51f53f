/*
 * Sets the width of a fill as a share of the width measured in OnEnable.
 */
#include "CommonUI/Bars/ProgressBar.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ProgressBar)
{
    describe.Field("inside", &ProgressBar::_parent).Field("fill", &ProgressBar::_fill);
}

void ProgressBar::SetFill(float current, float max)
{
    const float part = current / max;
    // For a maximum of 0, 5 / 0 is infinite and 0 / 0 is NaN; neither is below 1, so both fill the
    // bar.
    _fill->SetSize(Engine::Axis::Horizontal, _maxLength * (part < 1 ? part : 1));
}

} // namespace Client
