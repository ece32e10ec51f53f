/*
 * Turns weapon configurations into weapon definitions, checks them and describes their JSON form.
 * CreateDefinition uses the weapon type as an index into a table of functions; the chosen function
 * casts the configuration to its concrete class and builds the matching definition, which is then
 * initialized. The table, the type list in GetJsonInfo and the WeaponType enum run in the same
 * order, so a new kind of weapon has to be added to each of them at the same place. The two checks
 * are independent of creation: one rejects kinds that cannot do without a target, the other
 * compares tick counts with those of a tower.
 */
#include "GameLogic/Weapons/WeaponConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"
#include "GameLogic/Weapons/BeeWeapon.h"
#include "GameLogic/Weapons/BoomerangLikeWeapon.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "GameLogic/Weapons/BoulderLikeWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"
#include "GameLogic/Weapons/SawbladeLikeWeapon.h"
#include "GameLogic/Weapons/TeleportWeapon.h"
#include "GameLogic/Weapons/TomatoLikeWeapon.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

namespace {

// Builds one kind of definition. The concrete configuration class is taken from the type that
// Definition declares for its Config member, with const and the reference stripped. The
// static_cast is not checked at run time, so the configuration must really be of that class; only
// the right place in the table below ensures this.
template <typename Definition>
std::unique_ptr<WeaponDefinition> Make(const WeaponConfiguration& config, const WeaponOwner& owner)
{
    using Configuration = std::remove_cvref_t<decltype(std::declval<Definition>().Config)>;
    return std::make_unique<Definition>(static_cast<const Configuration&>(config), owner);
}

/// By the weapon type.
constexpr decltype(&Make<BeeWeaponDefinition>) Makers[] = {
    Make<ArrowLikeWeaponDefinition>,
    Make<TomatoLikeWeaponDefinition>,
    Make<BottleLikeWeaponDefinition>,
    Make<LightningLikeWeaponDefinition>,
    Make<BoulderLikeWeaponDefinition>,
    Make<BeamLikeWeaponDefinition>,
    Make<SawbladeLikeWeaponDefinition>,
    Make<RockPillarLikeWeaponDefinition>,
    Make<HailstormLikeWeaponDefinition>,
    Make<BeeWeaponDefinition>,
    Make<TeleportWeaponDefinition>,
    Make<BoomerangLikeWeaponDefinition>,
    Make<DirectionalArrowLikeWeaponDefinition>,
    Make<RockLikeWeaponDefinition>,
    Make<CactusLikeWeaponDefinition>,
    Make<AreaOfEffectWeaponDefinition>,
};

} // namespace

std::unique_ptr<WeaponDefinition> WeaponConfiguration::CreateDefinition(const WeaponOwner& owner) const
{
    // The enum value is the index, without a bounds check. Bee, for example, is the tenth
    // enumerator and its function the tenth entry. Swapping two entries would still compile, but
    // would cast configurations to the wrong class.
    std::unique_ptr<WeaponDefinition> definition = Makers[size_t(GetWeaponType())](*this, owner);
    // Init calls the virtual RefreshValues, which is pure in the base class. It therefore has to
    // wait until the derived object is complete and can't move into the base constructor.
    definition->Init();
    return definition;
}

void WeaponConfiguration::CheckWithoutTarget() const
{
    const WeaponType type = GetWeaponType();
    // Tests the optional for the number 0, which differs from being empty: an empty optional never
    // equals 0.
    const bool waitsForTarget = type == WeaponType::LightningLike && GetTicksToTargetPosition() == 0;
    // An optional that holds 0 still counts as true here. A kind with a flight time is thus
    // rejected even at 0 ticks, except LightningLike: it passes with 0 and throws with 5.
    // BoulderLike and Teleport are rejected whatever their ticks.
    if ((GetTicksToTargetPosition() && !waitsForTarget) || type == WeaponType::BoulderLike
        || type == WeaponType::Teleport) {
        throw GameLogicException(
            "There is no target for the weapon with id '" + Id.ToString() + "' of type " + ToText(type));
    }
}

void WeaponConfiguration::RequireSlowerTower(const LogicConfiguration& logicConfig,
    const WeaponSpawningTowerConfiguration& towerConfig, const std::string& what, const IntMergeRankStat& ticks) const
{
    // Both tick counts can change with the merge rank, so each rank from 0 to MaxTowerMergeRank -
    // 1 is checked. A pair that fits at rank 0 may fail at a later one.
    for (int rank = 0; rank < logicConfig.Battle->MaxTowerMergeRank; ++rank) {
        const int fireRateTicks = towerConfig.FireRateTicks.Compute(rank);
        const int weaponTicks = ticks.Compute(rank);
        // Equal ticks fail too: with a fire rate of 30, a weapon may take 29 ticks but not 30,
        // since no tick would be left for loading.
        if (weaponTicks < fireRateTicks)
            continue;
        // The text is put together only for a failing rank. It repeats the word in what with a
        // capital first letter, so what must not be empty: substr(1) would throw. The cast to char
        // is needed because toupper returns an int.
        GLH::AssertWithContext(false,
            "The fire rate ticks of a tower that spawns " + ToText(GetWeaponType())
                + " weapons must be higher than the weapon's " + what
                + " ticks. (Tower id: " + towerConfig.Id.ToString() + ", Weapon id: " + Id.ToString()
                + ", Fire rate ticks: " + std::to_string(fireRateTicks) + ", " + char(std::toupper(what[0]))
                + what.substr(1) + " ticks: " + std::to_string(weaponTicks));
    }
}

JsonInfo WeaponConfiguration::GetJsonInfo()
{
    using Weapon = WeaponConfiguration;
    // The two members marked Optional have initial values in the class: a value-initialized damage
    // type, and false for GroundOnly.
    return Describe<Weapon>("WeaponConfiguration")
        .TypeTag<&Weapon::GetWeaponType, ArrowLikeWeaponConfiguration, TomatoLikeWeaponConfiguration,
            BottleLikeWeaponConfiguration, LightningLikeWeaponConfiguration, BoulderLikeWeaponConfiguration,
            BeamLikeWeaponConfiguration, SawbladeLikeWeaponConfiguration, RockPillarLikeWeaponConfiguration,
            HailstormLikeWeaponConfiguration, BeeWeaponConfiguration, TeleportWeaponConfiguration,
            BoomerangLikeWeaponConfiguration, DirectionalArrowLikeWeaponConfiguration, RockLikeWeaponConfiguration,
            CactusLikeWeaponConfiguration, AreaOfEffectWeaponConfiguration>("weaponType")
        .Member("id", &Weapon::Id)
        .Member("size", &Weapon::Size)
        .Member("damageType", &Weapon::DamageType, Optional)
        .Member("groundOnly", &Weapon::GroundOnly, Optional);
}

JsonInfo AbstractCheckTargetInRangeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = AbstractCheckTargetInRangeWeaponConfiguration;
    // The initial value is 0, not none. A weapon of such a kind without this setting still reports
    // a flight time, which matters to CheckWithoutTarget and CanSpawn.
    return Describe<Weapon, WeaponConfiguration>("AbstractCheckTargetInRangeWeaponConfiguration")
        .Member("ticksToTargetPosition", &Weapon::TicksToTargetPosition, Optional);
}

} // namespace GameLogic
