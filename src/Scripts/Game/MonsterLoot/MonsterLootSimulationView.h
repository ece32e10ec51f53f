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

/// Shows the player's best monsters on a small battlefield, which a camera draws into a texture. The monsters stand
/// still while the scenery moves.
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
    /// New scenery appears between two points.
    struct Row {
        Engine::Handle<Engine::SceneObject> Container;
        Engine::Vector3 Min;
        Engine::Vector3 Max;
    };

    void RefreshTexture();
    void ShowMonsters(const Monsters& monsters);
    void ShowTheme(const ThemeData& theme);
    static Engine::Routine DecorateTask(
        Engine::Handle<MonsterLootSimulationView> view, Engine::Handle<const ThemeData> theme, Row row);
    void AddDecoration(const ThemeData& theme, Engine::SceneObject& container, Engine::Vector3 position);
    float RandomInterval() const;

    Engine::Handle<Engine::Camera> _camera;
    /// Half the visible height, in units of the world.
    float _sight = 5;
    Engine::Handle<Engine::RawImage> _image;
    Engine::Handle<Engine::MeshRenderer> _backgroundRenderer;
    Engine::Handle<Engine::SceneObject> _monsterContainer;
    // One for each monster.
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
    /// Along x, for each second.
    float _decorationSpeed = -2;
    /// Scenery further left is destroyed.
    float _minX = -5;

    Engine::Handle<ConfigurationManager> _configurationManager;

    Engine::Handle<Engine::RenderTexture> _texture;
    Support::List<Engine::Handle<Engine::SpriteRenderer>> _activeDecorations;
    Support::Ref<QorCore::Task> _upperDecorationTask;
    Support::Ref<QorCore::Task> _lowerDecorationTask;
};

} // namespace Client
