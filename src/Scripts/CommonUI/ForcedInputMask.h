#pragma once

#include "Engine/Interface/Rectangle.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Where the hand points to.
enum class PointerDirection { Up, Down, Left, Right };
ENUM_NAMES(PointerDirection, Up, Down, Left, Right)

/// Leads a new player's finger: whatever a lesson does not ask for is dark and deaf.
class ForcedInputMask final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ForcedInputMask, QorCore::QorBehaviour);

public:
    /// What stays bright beside the target.
    using Rectangles = std::vector<Engine::Handle<const Engine::Rectangle>>;

    void ForceNoInput(bool showVisualMask);
    void ForcePointTo(const Engine::Rectangle& target, PointerDirection direction, bool showVisualMask,
        Rectangles rectanglesToIncludeInMask = {});
    void ForceTap(const Engine::Rectangle& target, PointerDirection direction, bool showVisualMask,
        Rectangles rectanglesToIncludeInMask = {});
    /// Places are points of the screen.
    void ForceDrag(const Engine::Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
        std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, bool showVisualMask,
        Rectangles rectanglesToIncludeInMask = {});
    void StopForcing();
};

} // namespace Client
