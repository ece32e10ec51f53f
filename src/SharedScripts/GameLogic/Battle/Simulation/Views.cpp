/*
 * Supplies the default view factories, which ignore their arguments and hand out shared do-nothing
 * objects. A simulation without a presentation thus gets valid references and can call its views
 * without null checks. The objects have static storage, so the end of a battle must not delete
 * them.
 */
#include "GameLogic/Battle/Simulation/Views.h"

namespace GameLogic {

namespace {

// They have no state, so all battles share them.
ICastleView castleView;
IMonsterView monsterView;
IActivePropertyView activePropertyView;
ITowerView towerView;
IWeaponView weaponView;
ISpellView spellView;

} // namespace

IActivePropertyView& IMonsterView::CreateActiveProperty(const MonsterPropertyConfiguration&)
{
    return activePropertyView;
}

ICastleView& IBattleSimulationView::PrepareCastle()
{
    return castleView;
}

IMonsterView& IBattleSimulationView::CreateMonster(Suid, const MonsterDefinition&, FixVector2)
{
    return monsterView;
}

ITowerView& IBattleSimulationView::CreateTower(Suid, int, const Ref<const TowerDefinition>&, FixVector2)
{
    return towerView;
}

IWeaponView& IBattleSimulationView::CreateWeapon(Suid, const WeaponDefinition&, FixVector2, FixVector2)
{
    return weaponView;
}

ISpellView& IBattleSimulationView::CreateSpell(Suid, FixVector2, const SpellConfiguration&)
{
    return spellView;
}

} // namespace GameLogic
