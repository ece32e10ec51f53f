#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace GameLogic {

class LevelConfiguration;

} // namespace GameLogic

namespace Client {

class LevelPreviewConfiguration;
class LevelTypeTag;

/// The next stop on the player's way: a level in the light and air of its theme, or a chest.
class MainProgressionEntry final : public Engine::Component {
    DESCRIBED_CLASS(MainProgressionEntry, Engine::Component);

public:
    void InitAsLevel(
        const LevelPreviewConfiguration& previews, const GameLogic::LevelConfiguration& level, int levelNumber);
    void InitAsChest(std::function<void()> onClick);

private:
    Engine::Handle<QorCore::QorTextUI> _levelNumber;
    Engine::Handle<Engine::Image> _backgroundLight;
    Engine::Handle<Engine::Image> _background;
    Engine::Handle<Engine::SceneObject> _effectParent;
    Engine::Handle<Engine::SceneObject> _chestContainer;
    Engine::Handle<Engine::SceneObject> _levelContainer;
    Engine::Handle<QorButton> _chestButton;
    Engine::Handle<LevelTypeTag> _levelTypeTag;
    /// What is in the air, and the template that it was made from.
    Engine::Handle<Engine::SceneObject> _effect;
    Engine::Handle<Engine::SceneObject> _effectTemplate;
};

} // namespace Client
