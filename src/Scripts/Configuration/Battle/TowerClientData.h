#pragma once

#include "Configuration/Battle/AnimationDurationType.h"
#include "Configuration/Battle/RangePreviewConfiguration.h"
#include "Configuration/ClientData.h"
#include "Engine/Core/SceneObject.h"
#include "GameLogic/Enums.h"

namespace GameLogic {

class TowerDefinition;

} // namespace GameLogic

namespace Client {

/// What a tower looks like.
class TowerClientData : public ClientData {
    DESCRIBED_CLASS(TowerClientData, ClientData);

public:
    /// Its figure on the battlefield.
    Engine::Handle<Engine::SceneObject> Template;
    /// Without a target it turns back after its loading time plus this.
    float AdditionalResetDelaySeconds = 1;
    /// What the card's information leaves out.
    Support::List<GameLogic::StatType> HiddenStats;

    /// The picture of the weapon on the tower's card.
    Engine::SceneObject& WeaponPreviewObject() const;
    virtual RangePreviewConfiguration GetRangePreview(const GameLogic::TowerDefinition& towerDefinition) const = 0;

private:
    void UseStandIns(const BattleClientConfiguration& configuration) override;

    Engine::Handle<Engine::SceneObject> _weaponPreviewObject;
};

/// A tower that spawns weapons, as all do.
class WeaponSpawningTowerClientData : public TowerClientData {
    DESCRIBED_CLASS(WeaponSpawningTowerClientData, TowerClientData);

public:
    AnimationDurationType LoadingAnimationDuration = AnimationDurationType::FitPerfectly;
    AnimationDurationType ShootingAnimationDuration = AnimationDurationType::FitPerfectly;
    AnimationDurationType CooldownAnimationDuration = AnimationDurationType::FitPerfectly;

    RangePreviewConfiguration GetRangePreview(const GameLogic::TowerDefinition& towerDefinition) const override;
};

class PassiveWeaponSpawningTowerClientData final : public WeaponSpawningTowerClientData {
    DESCRIBED_CLASS(PassiveWeaponSpawningTowerClientData, WeaponSpawningTowerClientData);
};

class ProactiveWeaponSpawningTowerClientData final : public WeaponSpawningTowerClientData {
    DESCRIBED_CLASS(ProactiveWeaponSpawningTowerClientData, WeaponSpawningTowerClientData);
};

/// What a tower points at when it has a target.
DEFINE_ENUM(RotateTowardsTargetType, NoRotation, TargetCenter, TargetGroundPosition, TargetGroundPositionAtMaxRange);

class ReactiveWeaponSpawningTowerClientData final : public WeaponSpawningTowerClientData {
    DESCRIBED_CLASS(ReactiveWeaponSpawningTowerClientData, WeaponSpawningTowerClientData);

public:
    /// In degrees, without a target.
    float StartingRotation = 45;
    Client::RotateTowardsTargetType RotateTowardsTargetType = Client::RotateTowardsTargetType::NoRotation;
};

} // namespace Client
