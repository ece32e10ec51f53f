#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Math/Vector2.h"

namespace Engine {

/// Makes its object in the world hittable by pointers, in a rectangle or ellipse around it. Areas lower on the field
/// are in front; every graphic on a canvas covers them.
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
    /// From the object to the middle of the area.
    Vector2 _offset;
    bool _isRound = false;
};

} // namespace Engine
