/*
 * Runs a spell in two phases: Tick first counts down the warm-up, then drives the spawn ticker
 * until the last weapon is out, removes the view and marks the spell as done. The weapon
 * definition is built once in the constructor and serves each spawn.
 */
#include "GameLogic/Battle/Simulation/WeaponSpellEntity.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/GLH.h"

namespace GameLogic {

namespace {

std::unique_ptr<WeaponDefinition> DefineWeapon(
    const WeaponConfigId& weaponId, const LogicConfiguration& logicConfig, Fix damageMultiplier)
{
    const WeaponConfiguration& weapon = *GLH::Resolve(weaponId, logicConfig.Battle->Weapons);
    // Checked here because SpawnWeapon passes no target, so an unsuitable weapon fails when the
    // spell is created.
    weapon.CheckWithoutTarget();
    return weapon.CreateDefinition({nullptr, logicConfig, damageMultiplier});
}

} // namespace

WeaponSpellEntity::WeaponSpellEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
    const WeaponSpellConfiguration& config, ISpellView& view, FixVector2 position, Fix levelSpellDamageMultiplier)
    : IEntity(suid, EntityType::Spell, position),
      _config(config),
      _entitySimulation(entitySimulation),
      _view(view),
      _spawningWeaponDefinition(
          DefineWeapon(config.WeaponId, *entitySimulation.LogicConfig, levelSpellDamageMultiplier)),
      _warmupTicker(config.WarmupTicks, [this] { _view.Cast(); }),
      _spawnTicker(config.SpawnInterval, [this] { return SpawnWeapon(); })
{
    _view.Warmup();
}

// Defined where WeaponDefinition is complete, since unique_ptr needs the full type to delete it.
WeaponSpellEntity::~WeaponSpellEntity() = default;

void WeaponSpellEntity::Tick()
{
    // The return keeps the spawn interval from running during the warm-up.
    if (!_warmupTicker.Done())
        return _warmupTicker.Tick();
    _spawnTicker.Tick();
    if (!_spawnTicker.Done())
        return;
    _view.Remove();
    Done = true;
}

bool WeaponSpellEntity::SpawnWeapon()
{
    _entitySimulation.CreateWeaponEntity(*_spawningWeaponDefinition, Suid, Position, nullptr);
    ++_totalWeaponsSpawned;
    _spawnTicker.Reset();
    // With TotalWeapons 3 the calls return false, false, true.
    return _totalWeaponsSpawned >= _config.TotalWeapons;
}

} // namespace GameLogic
