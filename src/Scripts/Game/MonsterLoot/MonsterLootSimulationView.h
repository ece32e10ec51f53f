#pragma once

#include "Engine/Drawing/Camera.h"
#include "Engine/Drawing/MeshRenderer.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/Interface/Image.h"
#include "Game/BattleField/ThemeData.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class ConfigurationManager;

/// The player's best monsters on their way, in a small battlefield of their own that a camera paints into a picture.
/// They stay where they are: it is the country that moves past.
class MonsterLootSimulationView final : public QorCore::QorBehaviour, public Engine::ResizeListener {
    DESCRIBED_CLASS(MonsterLootSimulationView, QorCore::QorBehaviour);

public:
    using Monsters = Support::List<GameLogic::MonsterLootMember>;

    void Init(const Monsters& monsters, GameLogic::LevelTheme theme);

protected:
    void OnResized() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    /// Where new things appear, between two points.
    struct Row {
        Engine::Handle<Engine::SceneObject> Container;
        Engine::Vector3 Min;
        Engine::Vector3 Max;
    };

    void RefreshTexture();
    void ShowMonsters(const Monsters& monsters);
    void ShowTheme(const ThemeData& theme);
    bool CanDecorate(const ThemeData& theme) const;
    static Engine::Routine DecorateTask(
        Engine::Handle<MonsterLootSimulationView> view, Engine::Handle<const ThemeData> theme, Row row);
    void AddDecoration(const ThemeData& theme, Engine::SceneObject& container, Engine::Vector3 position);
    float RandomInterval() const;

    Engine::Handle<Engine::Camera> _camera;
    /// Half the height that it sees, in units of the battlefield.
    float _sight = 5;
    Engine::Handle<Engine::RawImage> _image;
    Engine::Handle<Engine::MeshRenderer> _backgroundRenderer;
    Engine::Handle<Engine::SceneObject> _monsterContainer;
    // One for each place.
    Support::List<Engine::Handle<Engine::Rectangle>> _monsterRarities;
    Support::List<Engine::Handle<QorCore::QorTextUI>> _monsterLevels;
    Engine::Handle<Engine::SceneObject> _lowerDecorationContainer;
    Engine::Handle<Engine::SceneObject> _upperDecorationContainer;
    Support::List<Engine::Handle<Engine::SpriteRenderer>> _pathRenderers;

    // Units of the world, and seconds.

    Engine::Vector2 _distanceBetweenMonsters = {3, 0};
    Engine::Vector3 _minUpperDecorationsPos = {22, 2, 0};
    Engine::Vector3 _maxUpperDecorationsPos = {22, 3, 0};
    Engine::Vector3 _minLowerDecorationsPos = {22, -3, 0};
    Engine::Vector3 _maxLowerDecorationsPos = {22, -2, 0};
    float _minDecorationInterval = 4;
    float _maxDecorationInterval = 8;
    /// To the right for each second.
    float _decorationSpeed = -2;
    /// What lies further left is gone.
    float _minX = -5;

    Engine::Handle<ConfigurationManager> _configurationManager;

    Engine::Handle<Engine::RenderTexture> _texture;
    Support::List<Engine::Handle<Engine::SpriteRenderer>> _activeDecorations;
    Support::Ref<QorCore::Task> _upperDecorationTask;
    Support::Ref<QorCore::Task> _lowerDecorationTask;
};

} // namespace Client
