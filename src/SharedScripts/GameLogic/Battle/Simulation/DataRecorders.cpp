#include "GameLogic/Battle/Simulation/DataRecorders.h"

namespace GameLogic {

namespace {

// They have no state, so all battles share them.
IMonsterDataRecorder monsterRecorder;
ITowerDataRecorder towerRecorder;
IWeaponDataRecorder weaponRecorder;

} // namespace

IMonsterDataRecorder& IBattleDataRecorder::MonsterCreated(Suid, const MonsterDefinition&)
{
    return monsterRecorder;
}

ITowerDataRecorder& IBattleDataRecorder::TowerCreated(Suid, const TowerDefinition&, int)
{
    return towerRecorder;
}

IWeaponDataRecorder& IBattleDataRecorder::WeaponCreated(Suid, Suid, const WeaponDefinition&)
{
    return weaponRecorder;
}

} // namespace GameLogic
