#pragma once

#include "GameLogic/Battle/Simulation/IEntitySimulation.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "Support/Ticker.h"

#include <memory>

namespace GameLogic {

class ISpellView;

/// A spell that was cast on a point. After its warm-up it drops its weapons there one by one.
class WeaponSpellEntity final : public IEntity {
public:
    /// Throws for a weapon that needs a target, since a spell has none.
    WeaponSpellEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation, const WeaponSpellConfiguration& config,
        ISpellView& view, FixVector2 position, Fix levelSpellDamageMultiplier);
    ~WeaponSpellEntity() override;

    void Tick() override;

private:
    bool SpawnWeapon();

    const WeaponSpellConfiguration& _config;
    IEntitySimulation& _entitySimulation;
    ISpellView& _view;
    const std::unique_ptr<WeaponDefinition> _spawningWeaponDefinition;
    Ticker _warmupTicker;
    Ticker _spawnTicker;
    int _totalWeaponsSpawned = 0;
};

} // namespace GameLogic
