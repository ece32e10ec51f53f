#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Handle.h"

namespace Engine {

class Camera;

} // namespace Engine

namespace Client {

class BattleFieldView;

/// Shows the whole battlefield on every screen, from its upper edge to the castle, which is a part of the interface.
class BattleCamera final : public Engine::Component {
    DESCRIBED_CLASS(BattleCamera, Engine::Component);

public:
    /// Fits the field between the castle's foot and the signs above it, both in pixels from the lower edge of the
    /// screen. Returns the pixels of one unit.
    float Show(float castleFoot, float signs);

private:
    Engine::Handle<Engine::Camera> _camera;
    Engine::Handle<BattleFieldView> _field;
    float _targetAspectRatio = 0.5625f;
    float _targetOrthographicSize = 28.444f;
    float _portalHeight = 5.52f;
    /// The castle's place in the world.
    float _castlePlace = 0.62f;

    /// The height of the screen's upper edge.
    float _top = 0;
};

} // namespace Client
