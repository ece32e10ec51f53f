#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

// Enumerations that several features share.

DEFINE_ENUM(CurrencyType, None, Gems, Gold, FuseCoin, Trophies, JokerBonusToken, BasicCommonCardToken,
    BasicUncommonCardToken, BasicRareCardToken);

DEFINE_ENUM(EnergyType, None, PveEnergy, PvpEnergy, QuestEnergy, HordeEnergy);

DEFINE_ENUM(RarityType, Common, Uncommon, Rare, Epic, Legendary);

DEFINE_ENUM(CardType, Tower, Monster);

/// The kinds of damage, which are also the elements of cards and emblems.
DEFINE_ENUM(DamageType, None, Metal, Nature, Fire, Earth, Electric, Poison, Cold, Wind, Water);

/// Stats that card levels and merge ranks raise, and that the card screens list.
DEFINE_ENUM(StatType, None = 0, Health = 1, MovementSpeed = 3, Range = 4, Damage = 5, FireRate = 6, DamageInterval = 7,
    Push = 8, WeaponAmount = 9, Lifetime = 10, JumpChance = 11, JumpNumber = 12, AngularPeriod = 13,
    TimeToTeleport = 14, Size = 15, StatusDuration = 16, DamageOverTime = 17, SlowEffect = 18, Direction = 19,
    CriticalHitDamage = 20, CriticalHitChance = 21, TeleportDistance = 22, MaxWeaponAmount = 24, MonsterAmount = 25,
    Formation = 27, CooldownTicks = 28, WeaponsPerBatchBeforeCooldown = 29, Targeting = 31, Jump = 32, Teleport = 33,
    Bee = 34, CriticalHit = 35, Sawblade = 36, Tornado = 37, Cactus = 38, Boomerang = 39, DirectionalArrow = 40,
    Cooldown = 41, DamageArea = 42, BeamType = 43, WeaponSize = 44);

} // namespace GameLogic
