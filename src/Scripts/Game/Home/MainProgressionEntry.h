#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace GameLogic {

class LevelConfiguration;

} // namespace GameLogic

namespace Client {

class LevelPreviewConfiguration;
class LevelTypeTag;

/// The next entry of the main road: a level in its theme, or a chest.
class MainProgressionEntry final : public Engine::Component {
    DESCRIBED_CLASS(MainProgressionEntry, Engine::Component);

public:
    void InitAsLevel(
        const LevelPreviewConfiguration& previews, const GameLogic::LevelConfiguration& level, int levelNumber);
    /// After InitAsLevel, when all levels are won: replaces the number by a notice.
    void ShowEndOfRoad();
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
    Engine::Handle<Engine::SceneObject> _endOfRoad;
    /// The theme's effect and its template.
    Engine::Handle<Engine::SceneObject> _effect;
    Engine::Handle<Engine::SceneObject> _effectTemplate;
};

} // namespace Client
