#include "Authoring/AuthoredConfiguration.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/Objects/Monsters/MonsterHandler.h"
#include "Game/Battle/Objects/Towers/TowerHandler.h"
#include "Game/BattleField/BattleFieldView.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "QorCore/Pools/PoolManager.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"

namespace Client {

using namespace GameLogic;
using QorCore::PoolManager;

/// Lets somebody play a level, and shows its monsters and towers.
class RunningBattle final : public Engine::Component,
                            IBattleSimulationView,
                            IBattleAnimationHandler,
                            IViewObjectsFinder {
    DESCRIBED_CLASS(RunningBattle, Engine::Component);

protected:
    void OnStart() override
    {
        _resources
            = Engine::World::Current().Resources().Load<BattleClientConfiguration>("Configuration/Battle/BattleConfig");
        const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        const LevelConfiguration& level = *game->Progression->MainLevels[LevelConfigId(_level)];
        PrepareBattle(*_data, *game, 0, 0, 6);
        _data->LevelId = level.Id;
        _field->SetConfig(level.Theme, game->Battle->Battlefields[level.BattlefieldId], nullptr);
        _field->Refresh();
        _battle = CreateBattleSimulation(*this, New<IBattleDataRecorder>(), _data, game);
        _time = New<BattleTime>(*_battle);
        _battle->Start();
    }

    void OnFrame() override
    {
        _player.ActIfPossible(*_battle, *_data);
        for (int ticks = _time->GetPendingTicks(Engine::World::Current().Clock().DeltaTime()); ticks > 0; --ticks)
            _battle->Tick();
        for (const auto& monster : _monsters) {
            if (monster)
                monster->InterpolatePosition();
        }
    }

private:
    IMonsterView& CreateMonster(Suid suid, const MonsterDefinition& definition, FixVector2 position) override
    {
        const auto& prefab = _resources->MonsterObject->Require<MonsterObject>();
        const auto place = position.ToVector2<Engine::Vector2>();
        auto& object = PoolManager::GetFromPool(prefab, Object(), place, Engine::Quaternion());
        const size_t index = _monsters.size();
        _monsters.emplace_back(object);
        _monstersBySuid[suid] = object;
        return *_handlers.emplace_back(object.Initialize(definition, *_resources, _time, place, *this,
            [this, index, &prefab] { PoolManager::ReturnToPool(std::exchange(_monsters[index], nullptr), prefab); }));
    }
    ITowerView& CreateTower(Suid, int, const Ref<const TowerDefinition>& definition, FixVector2 position) override
    {
        auto& object = Copy(_resources->TowerObject->Require<TowerObject>(), &Object());
        object.Object().SetLocalPosition(position.ToVector2<Engine::Vector2>());
        return *_towers.emplace_back(object.Initialize(
            *this, definition, *_resources, _time, [tower = &object.Object()] { Engine::Destroy(tower); }));
    }
    BattleObject* GetObjectBySuid(Suid suid) const override
    {
        const auto monster = _monstersBySuid.find(suid);
        return monster == _monstersBySuid.end() ? nullptr : monster->second.Get();
    }
    void MonsterGroupSpawned(int pathIndex) override { _field->OnMonsterGroupSpawned(pathIndex); }

    void ShowDamage(int, DamageType, FixVector2, const HitModifiers&) override { }
    void ShowHealing(int, FixVector2) override { }
    void ShowGeneralText(const std::string&, FixVector2, const Engine::Color&) override { }
    void PlayBattleEffect(const BattleEffect&, Engine::Vector2) override { }
    void PlayDangerAreaHitAnimation(Engine::Vector2) override { }

    Engine::Handle<BattleFieldView> _field;
    std::string _level;

    Engine::Handle<BattleClientConfiguration> _resources;
    const Ref<MainLevelBattleData> _data = New<MainLevelBattleData>();
    BattlePlayer _player {1};
    std::vector<std::unique_ptr<MonsterHandler>> _handlers;
    std::vector<std::unique_ptr<TowerHandler>> _towers;
    std::vector<Engine::Handle<MonsterObject>> _monsters;
    std::map<Suid, Engine::Handle<MonsterObject>> _monstersBySuid;
    std::unique_ptr<BattleSimulation> _battle;
    Ref<BattleTime> _time;
};

DESCRIBE_CLASS(RunningBattle)
{
    describe.Field("field", &RunningBattle::_field).Field("level", &RunningBattle::_level);
}

} // namespace Client
