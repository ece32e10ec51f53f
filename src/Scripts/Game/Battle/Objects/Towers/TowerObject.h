#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Drawing/Sorted.h"
#include "Game/Battle/IViewObjectsFinder.h"
#include "Game/Battle/Objects/BattleObject.h"
#include "Game/Battle/Objects/CardRangePreview.h"
#include "Game/Battle/Objects/Towers/RankStarsUI.h"
#include "Game/Battle/Objects/Towers/Tower.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"

namespace Client {

class TowerHandler;

/// The view object of a tower.
class TowerObject final : public BattleObject {
    DESCRIBED_CLASS(TowerObject, BattleObject);

public:
    /// Returns the tower's view, which the caller keeps until the battle ends. The object must be at its slot already.
    std::unique_ptr<TowerHandler> Initialize(const IViewObjectsFinder& viewObjectsFinder,
        Support::Ref<const GameLogic::TowerDefinition> towerDefinition, BattleClientConfiguration& battleClientConfig,
        Support::Ref<BattleTime> battleTime, std::function<void()> onDestroy);
    void Terminate() override;

    Engine::Handle<Engine::Animator> GetAnimator() const override;
    const Support::Ref<const GameLogic::TowerDefinition>& Definition() const { return _towerDefinition; }
    const TowerClientData& Data() const { return *_data; }
    /// Shows the rank that the definition has.
    void Merge();

    /// In degrees, counted from up.
    void Rotate(float angle);
    /// Turns for one frame towards the target, which it reaches before the shot, or without one back to the angle. True
    /// when that angle is reached.
    bool RotateTowardsTarget(const BattleObject* target, float totalAvailableSecondsForRotation,
        RotateTowardsTargetType rotationType, float fallbackAngle);
    void ActivateTowerSkill();
    /// Draws it above everything else.
    void ShowOnTop(bool show);

private:
    Engine::Vector2 WayToTarget(
        const BattleObject& target, RotateTowardsTargetType rotationType, Engine::Vector2 from) const;

    Engine::Handle<Engine::SortingGroup> _onTopSortingGroup;
    Engine::Handle<CardRangePreview> _towerSkillEffect;
    Engine::Color _towerSkillEffectColor = Engine::Color::White;

    Engine::Handle<RankStarsUI> _rankStars;
    Engine::Handle<Tower> _instance;
    Support::Ref<const GameLogic::TowerDefinition> _towerDefinition;
    Engine::Handle<const TowerClientData> _data;
    std::function<void()> _onDestroy;
};

} // namespace Client
