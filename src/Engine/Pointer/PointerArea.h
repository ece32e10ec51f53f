#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Math/Vector2.h"

namespace Engine {

/// Lets pointers meet its object in the world, in a rectangle or ellipse around it. What stands lower on the field is
/// met first; every graphic before the world hides it.
class PointerArea final : public Component {
    DESCRIBED_CLASS(PointerArea, Component);

public:
    void SetSize(Vector2 size) { _size = size; }
    void SetRound(bool isRound) { _isRound = isRound; }

    bool Contains(Vector2 worldPoint) const;

private:
    void OnEnable() override;
    void OnDisable() override;

    Vector2 _size {1, 1};
    /// Of its middle, from the object.
    Vector2 _offset;
    bool _isRound = false;
};

} // namespace Engine
