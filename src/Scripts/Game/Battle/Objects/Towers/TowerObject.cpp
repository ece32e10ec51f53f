/*
 * Manages the visible figure of a tower: copies it from the template, shows its merge stars and
 * turns its movable parts. Initialize stores the definition first, because the template and the
 * stars depend on it, and ends by creating the TowerHandler that drives the object from then on.
 * For turning, RotateTowardsTarget moves each part by one frame's step, towards a goal that it
 * gets from WayToTarget.
 */
#include "Game/Battle/Objects/Towers/TowerObject.h"

#include "Engine/Data/Describe.h"
#include "Game/Battle/Objects/Towers/TowerHandler.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

using Engine::Quaternion;
using Engine::Vector2;

DESCRIBE_CLASS(Tower)
{
    describe.Field("animator", &Tower::FigureAnimator).Field("turns", &Tower::RotateTowardsTargetTransforms);
}

DESCRIBE_CLASS(TowerObject)
{
    describe.Field("onTop", &TowerObject::_onTopSortingGroup)
        .Field("skill", &TowerObject::_towerSkillEffect)
        .Field("skillColor", &TowerObject::_towerSkillEffectColor)
        .Field("stars", &TowerObject::_rankStars);
}

std::unique_ptr<TowerHandler> TowerObject::Initialize(const IViewObjectsFinder& viewObjectsFinder,
    Support::Ref<const GameLogic::TowerDefinition> towerDefinition, BattleClientConfiguration& battleClientConfig,
    Support::Ref<BattleTime> battleTime, std::function<void()> onDestroy)
{
    _onDestroy = std::move(onDestroy);
    _towerDefinition = std::move(towerDefinition);
    // Terminate leaves the figure in place, so an object that is used again still holds the one of
    // its last tower.
    if (_instance)
        DestroyNow(&_instance->Object());
    auto& data = battleClientConfig.GetTowerData<WeaponSpawningTowerClientData>(_towerDefinition->Id());
    _instance = Copy(data.Template->Require<Tower>(), &ContainerOf(BattleObjectHeightLayer::AboveGround));
    _data = data;
    _towerSkillEffect->SetCustomColor(_towerSkillEffectColor);
    Merge();
    BattleObject::Initialize(std::move(battleTime));
    return std::make_unique<TowerHandler>(*this, data, battleClientConfig, viewObjectsFinder);
}

void TowerObject::Merge()
{
    _rankStars->UpdateMergeRank(_towerDefinition->MergeRankIndex, false);
}

void TowerObject::Terminate()
{
    BattleObject::Terminate();
    QorCore::Fire(std::exchange(_onDestroy, nullptr));
}

Engine::Handle<Engine::Animator> TowerObject::GetAnimator() const
{
    // Null until Initialize has made a figure.
    return _instance ? _instance->FigureAnimator : nullptr;
}

void TowerObject::Rotate(float angle)
{
    for (const auto& part : _instance->RotateTowardsTargetTransforms)
        part->SetRotation(Quaternion::AroundZ(angle));
}

Vector2 TowerObject::WayToTarget(const BattleObject& target, RotateTowardsTargetType rotationType, Vector2 from) const
{
    const Vector2 place = target.Object().Position().XY();
    switch (rotationType) {
    case RotateTowardsTargetType::TargetCenter:
        return place + target.CenterOffset - from;
    case RotateTowardsTargetType::TargetGroundPosition:
        return place - from;
    case RotateTowardsTargetType::TargetGroundPositionAtMaxRange: {
        const Vector2 own = Object().Position().XY();
        // Aims at the point exactly at range in the target's direction, however near the target
        // is. From a tower at (0, 0) with range 3, a target at (0, 1) gives the point (0, 3).
        return own + (place - own).Normalized() * _towerDefinition->Range.Float() - from;
    }
    case RotateTowardsTargetType::NoRotation:
        break;
    }
    throw Support::ArgumentOutOfRangeException("rotationType: " + Support::ToText(rotationType));
}

bool TowerObject::RotateTowardsTarget(const BattleObject* target, float totalAvailableSecondsForRotation,
    RotateTowardsTargetType rotationType, float fallbackAngle)
{
    constexpr float Degree = std::numbers::pi_v<float> / 180, HalfTurn = 180, Turn = 360, Close = 0.16f;
    const float seconds = Time()->DeltaTimeSeconds();
    // In the last frame before the shot the limit is a full turn. No part is ever more than 180
    // degrees off, so it gets there in one step.
    const float mostDegrees = seconds < totalAvailableSecondsForRotation
        ? seconds * BattleClientConfiguration::TowerRotationDegreesPerSecond
        : Turn;
    // Stays false while there is a target. Without one, a tower that has no turning parts counts
    // as back at once.
    bool isBack = !target;
    for (const auto& part : _instance->RotateTowardsTargetTransforms) {
        float goal = fallbackAngle;
        if (target) {
            const Vector2 way = WayToTarget(*target, rotationType, part->Position().XY());
            // Counted from up and anticlockwise: a way of (0, 1) gives 0, (-1, 0) gives 90 and (1,
            // 0) gives -90. A zero way has no direction, so up is used.
            goal = way == Vector2() ? 0 : std::atan2(-way.X, way.Y) / Degree;
        }
        const float angle = part->EulerAngles().Z;
        // The shorter way round.
        const float missing = std::remainder(goal - angle, Turn);
        // For goal 170 and angle -170, missing is -20 and not 340. A gap below Close is taken
        // whole, even if the limit is smaller.
        const float step = std::abs(missing) < Close ? missing : std::clamp(missing, -mostDegrees, mostDegrees);
        // Keeps the angle between -180 and 180: 170 plus 20 becomes -170.
        part->SetRotation(Quaternion::AroundZ(std::remainder(angle + step, 2 * HalfTurn)));
        // The exact comparison works because step is a copy of missing unless the limit cut it.
        isBack &= step == missing;
    }
    return isBack;
}

void TowerObject::ActivateTowerSkill()
{
    _towerSkillEffect->Preview(CircleRangePreview(_towerDefinition->Range.Float()), 0.1f, true);
}

void TowerObject::ShowOnTop(bool show)
{
    _onTopSortingGroup->SetEnabled(show);
}

} // namespace Client
