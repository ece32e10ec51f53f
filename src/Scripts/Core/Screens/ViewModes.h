#pragma once

#include "Engine/Interface/Rectangle.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// Layouts of a view, between which its parts can move.
DEFINE_ENUM(ViewMode, Default, Select, Results, Locked, Bonus);

/// What view modes can change in an object.
DEFINE_ENUM(ViewModeProperty, SetActive, AnchoredPosition, Rotation, Offset, Scale);

/// The layout of an object in one mode.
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

/// An object whose layout depends on the view mode.
struct ViewModeObjectSettings {
    DESCRIBED_RECORD(ViewModeObjectSettings);

    Engine::Handle<Engine::Rectangle> Rectangle;
    Support::List<ViewModeProperty> Changes;
    /// A mode without settings uses those of Default.
    Support::IndexedDictionary<ViewMode, ChangingPropertySettings> SettingsForViewModes;

    const ChangingPropertySettings& GetSettings(ViewMode mode) const;
    /// Interpolates between two modes. The phase may exceed 1.
    void SetAnimationPhase(ViewMode from, ViewMode to, float phase) const;
};

} // namespace Client
