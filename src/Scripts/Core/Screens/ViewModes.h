#pragma once

#include "Engine/Interface/Rectangle.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// Layouts of a screen between which its parts move.
enum class ViewMode { Default, Select, Results, Locked, Bonus };
ENUM_NAMES(ViewMode, Default, Select, Results, Locked, Bonus)

/// What the modes change of an object.
enum class ViewModeProperty { SetActive, AnchoredPosition, Rotation, Offset, Scale };
ENUM_NAMES(ViewModeProperty, SetActive, AnchoredPosition, Rotation, Offset, Scale)

/// How an object lies in one mode.
struct ChangingPropertySettings {
    DESCRIBED_RECORD(ChangingPropertySettings);

    bool IsActive = true;
    Engine::Vector2 AnchoredPosition;
    /// Degrees.
    Engine::Vector3 Rotation;
    Engine::Vector2 OffsetMin;
    Engine::Vector2 OffsetMax;
    Engine::Vector2 Scale = Engine::Vector2::One;
};

/// An object of a view that lies differently in some modes.
struct ViewModeObjectSettings {
    DESCRIBED_RECORD(ViewModeObjectSettings);

    Engine::Handle<Engine::Rectangle> Rectangle;
    Support::List<ViewModeProperty> Changes;
    /// Modes that are not named are like the default one.
    Support::IndexedDictionary<ViewMode, ChangingPropertySettings> SettingsForViewModes;

    const ChangingPropertySettings& GetSettings(ViewMode mode) const;
    /// On the way between two modes: 0 is the first one, 1 the second, and it may go beyond.
    void SetAnimationPhase(ViewMode from, ViewMode to, float phase) const;
};

} // namespace Client
