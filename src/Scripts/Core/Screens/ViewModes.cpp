/*
 * Moves an object between the layouts of two view modes. SetAnimationPhase looks up the settings
 * of both modes through GetSettings, then applies the properties listed in Changes and leaves
 * others untouched. It keeps no state, so the caller supplies the phase for each step.
 */
#include "Core/Screens/ViewModes.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_RECORD(ChangingPropertySettings)
{
    describe.Field("active", &ChangingPropertySettings::IsActive)
        .Field("at", &ChangingPropertySettings::AnchoredPosition)
        .Field("rotation", &ChangingPropertySettings::Rotation)
        .Field("offsetMin", &ChangingPropertySettings::OffsetMin)
        .Field("offsetMax", &ChangingPropertySettings::OffsetMax)
        .Field("scale", &ChangingPropertySettings::Scale);
}

DESCRIBE_RECORD(ViewModeObjectSettings)
{
    describe.Field("object", &ViewModeObjectSettings::Rectangle)
        .Field("changes", &ViewModeObjectSettings::Changes)
        .Field("modes", &ViewModeObjectSettings::SettingsForViewModes);
}

// The reference points into the dictionary, so it must not be kept across changes to it. Default
// needs an entry, as other modes fall back on it.
const ChangingPropertySettings& ViewModeObjectSettings::GetSettings(ViewMode mode) const
{
    const ChangingPropertySettings* const settings = SettingsForViewModes.TryGetValue(mode);
    return settings ? *settings : SettingsForViewModes[ViewMode::Default];
}

void ViewModeObjectSettings::SetAnimationPhase(ViewMode from, ViewMode to, float phase) const
{
    const ChangingPropertySettings& start = GetSettings(from);
    const ChangingPropertySettings& end = GetSettings(to);
    // Linear and not clamped: from 10 to 30, phase 0.5 gives 20 and phase 1.5 gives 40, which
    // permits overshoot.
    const auto between
        = [&](auto ChangingPropertySettings::*value) { return start.*value + (end.*value - start.*value) * phase; };
    Engine::SceneObject& object = Rectangle->Object();
    for (const ViewModeProperty change : Changes) {
        switch (change) {
        case ViewModeProperty::SetActive:
            // A flag has no halfway value, so the target's applies from the first call, even at
            // phase 0.
            object.SetActive(end.IsActive);
            break;
        case ViewModeProperty::AnchoredPosition:
            Rectangle->SetAnchoredPosition(between(&ChangingPropertySettings::AnchoredPosition));
            break;
        case ViewModeProperty::Rotation:
            // Angles are mixed as plain numbers, not by the shortest turn: from 350 to 10, phase
            // 0.5 gives 180.
            object.SetLocalEulerAngles(between(&ChangingPropertySettings::Rotation));
            break;
        case ViewModeProperty::Offset:
            Rectangle->SetOffsetMin(between(&ChangingPropertySettings::OffsetMin));
            Rectangle->SetOffsetMax(between(&ChangingPropertySettings::OffsetMax));
            break;
        case ViewModeProperty::Scale: {
            const Engine::Vector2 scale = between(&ChangingPropertySettings::Scale);
            object.SetLocalScale({scale.X, scale.Y, 1});
            break;
        }
        }
    }
}

} // namespace Client
