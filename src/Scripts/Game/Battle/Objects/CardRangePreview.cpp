/*
 * Shows a reach as one sprite whose shader receives the shape and whose size is animated by a
 * task. Preview sets the shader values, makes the sprite visible and starts ShowRange, which grows
 * it and, if asked, waits and goes on to HideRange. RemovePreview ends a preview in both cases, by
 * hiding the sprite and killing the stored task.
 */
#include "Game/Battle/Objects/CardRangePreview.h"

#include "CommonUI/Styles/ShaderProperty.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using QorCore::Routine;
using QorCore::Task;

DESCRIBE_CLASS(CardRangePreview)
{
    describe.Field("shape", &CardRangePreview::_rangePreview);
}

void CardRangePreview::Preview(const RangePreviewConfiguration& rangePreview, float duration, bool hideAfterShowing)
{
    // Ends an earlier animation first, or two tasks would write the scale and color of the same
    // sprite.
    RemovePreview();
    Engine::ShaderValues& values = _rangePreview->Values();
    values.SetFloat(ShaderProperty::Square, rangePreview.Square);
    values.SetFloat(ShaderProperty::Circle, rangePreview.Circle);
    values.SetFloat(ShaderProperty::Directional, rangePreview.Directional);
    values.SetFloat(ShaderProperty::AngleA, rangePreview.AngleA);
    values.SetFloat(ShaderProperty::AngleB, rangePreview.AngleB);
    _rangePreview->Object().SetActive(true);
    _rangeAnimation = QorCore::StartTask(*this, ShowRange(rangePreview.Range, duration, hideAfterShowing));
}

void CardRangePreview::RemovePreview()
{
    _rangePreview->Object().SetActive(false);
    // HideRange gets here from within this very task, so the member is emptied before the task is
    // killed.
    if (const auto animation = std::exchange(_rangeAnimation, nullptr))
        animation->Kill();
}

Routine CardRangePreview::ShowRange(float range, float duration, bool hideAfterShowing)
{
    // An earlier HideRange may have left the sprite fully transparent.
    _rangePreview->SetColor(_showColor);
    co_yield Task::SoftTween(duration, [this, range](float phase) {
        // The sprite is a fiftieth of two units wide.
        constexpr float ScaleOfOne = 50;
        // The shader gets the final range from the first step on, while the object grows. A range
        // of 2 gives a scale of 50 at phase 0.5 and 100 at the end, which is 4 units wide, twice
        // the range.
        _rangePreview->Values().SetFloat(ShaderProperty::Scale, range);
        _rangePreview->Object().SetLocalScale(Engine::Vector3::One * (range * ScaleOfOne * phase));
    });
    if (!hideAfterShowing)
        co_return;
    co_yield Task::WaitForSeconds(1.5f);
    co_yield HideRange();
}

Routine CardRangePreview::HideRange()
{
    co_yield Task::SoftTween(0.25f, [this](float phase) {
        _rangePreview->SetColor(Engine::Color::Lerp(_showColor, Engine::Color::White.WithAlpha(0), phase));
    });
    RemovePreview();
}

} // namespace Client
