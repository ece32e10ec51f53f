/*
 * Keeps the tower of one slot, previews what a dragged card would put there, and answers taps and
 * long presses. While _currentPreviewId is set, the ghost, its range and its stars are shown and a
 * tower already here is minimized; RemoveTowerPreview undoes this and clears the id. The pointer
 * methods share _awaitingClick: a press sets it, and a long press, leaving or a click clears it,
 * so one press has at most one result.
 */
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Towers/TowerDefinition.h"

namespace Client {

using GameLogic::TowerConfigId;
using GameLogic::TowerDefinition;

DESCRIBE_CLASS(TowerSlotObject)
{
    describe.Field("slot", &TowerSlotObject::_slotGraphic)
        .Field("highlight", &TowerSlotObject::_highlight)
        .Field("mergeHighlight", &TowerSlotObject::_mergeHighlight)
        .Field("preview", &TowerSlotObject::_towerPreviewContainer)
        .Field("range", &TowerSlotObject::_rangePreview)
        .Field("stars", &TowerSlotObject::_previewStars)
        .Field("swap", &TowerSlotObject::_swap)
        .Inject("activityManager", &TowerSlotObject::_activityManager);
}

void TowerSlotObject::Place(TowerObject& tower)
{
    // Switched off first so that activating it again has an effect at each replacement. This must
    // run before _tower is assigned, because the old value tells whether a tower is being
    // replaced.
    _swap->SetActive(false);
    _swap->SetActive(bool(_tower));
    _tower = tower;
}

bool TowerSlotObject::HoldsSame(const TowerConfigId& tower) const
{
    return _tower && _tower->Definition()->Id() == tower;
}

bool TowerSlotObject::IsAtLastRank(const TowerConfigId& tower) const
{
    // Rank indices start at 0: with a maximum of 5 ranks, index 4 is the last.
    return HoldsSame(tower) && _tower->Definition()->MergeRankIndex + 1 >= _maxTowerMergeRank;
}

void TowerSlotObject::SetHighlighted(bool highlight, bool isMerge)
{
    _highlight->SetActive(highlight && !isMerge);
    _mergeHighlight->SetActive(highlight && isMerge);
}

// ---- The tower as it would stand -----------------------------------------------------------------------------------

void TowerSlotObject::PreviewTower(const TowerDefinition& towerDefinition, const TowerClientData& data)
{
    const TowerConfigId& id = towerDefinition.Id();
    // Repeated calls for the same card keep the ghost that is there instead of copying a new one.
    if (_currentPreviewId == id || IsAtLastRank(id))
        return;
    // Must come before the new id is set, as it clears the id and would otherwise take the new
    // preview for the old one.
    RemoveTowerPreview();
    _currentPreviewId = id;
    _rangePreview->Object().SetActive(true);
    _rangePreview->Preview(data.GetRangePreview(towerDefinition), 0.25f, false);

    auto& ghost = Copy(data.Template->Require<Client::Tower>(), _towerPreviewContainer.Get());
    _towerPreviewInstance = ghost.Object();
    ghost.FigureAnimator->SetEnabled(false);
    constexpr float GhostAlpha = 0.6f;
    // Scales the alpha that each part has, so 0.5 becomes 0.3 and the parts keep their relative
    // transparency.
    for (Engine::SpriteRenderer* const part : _towerPreviewInstance->GetAllInChildren<Engine::SpriteRenderer>())
        part->SetColor(part->GetColor().WithAlpha(part->GetColor().A * GhostAlpha));
    if (const auto* const reactive = dynamic_cast<const ReactiveWeaponSpawningTowerClientData*>(&data)) {
        for (const auto& part : ghost.RotateTowardsTargetTransforms)
            part->SetRotation(Engine::Quaternion::AroundZ(reactive->StartingRotation));
    }
    _towerPreviewContainer->SetActive(true);
    _slotGraphic->SetActive(false);
    // A merge adds both ranks: a tower at index 1 and a card at index 0 give 1 + 0 + 1 = 2. The
    // result is capped at the last index below.
    const int rank = HoldsSame(id) ? _tower->Definition()->MergeRankIndex + towerDefinition.MergeRankIndex + 1
                                   : towerDefinition.MergeRankIndex;
    _previewStars->UpdateMergeRank(std::min(rank, _maxTowerMergeRank - 1), true);
    if (_tower)
        _tower->SetMinimized(true);
}

void TowerSlotObject::RemoveTowerPreview()
{
    // Without a preview nothing is touched, so a range shown by a tap stays.
    if (!std::exchange(_currentPreviewId, std::nullopt))
        return;
    if (_towerPreviewInstance)
        DestroyNow(_towerPreviewInstance.Get());
    _rangePreview->RemovePreview();
    _rangePreview->Object().SetActive(false);
    _towerPreviewContainer->SetActive(false);
    _slotGraphic->SetActive(true);
    if (_tower)
        _tower->SetMinimized(false);
}

// ---- Under a finger ------------------------------------------------------------------------------------------------

TowerObject* TowerSlotObject::TouchedTower() const
{
    return _activityManager->IsAnyDialogActive() ? nullptr : _tower.Get();
}

void TowerSlotObject::OnPointerDown(Engine::PointerEvent&)
{
    _awaitingClick = true;
    // Unscaled, so that the speed of the game doesn't change how long a long press takes.
    _lastMouseDown = Engine::World::Current().Clock().UnscaledTime();
}

void TowerSlotObject::OnPointerHold(Engine::PointerEvent&)
{
    constexpr double LongPressSeconds = 0.7;
    if (!_awaitingClick || Engine::World::Current().Clock().UnscaledTime() - _lastMouseDown <= LongPressSeconds)
        return;
    // Cleared even if there is no tower to show, so the click that ends a long press never shows
    // the range as well.
    _awaitingClick = false;
    if (const TowerObject* const tower = TouchedTower())
        _activityManager->ShowInBattleTowerInformationDialog(*tower->Definition());
}

void TowerSlotObject::OnPointerExit(Engine::PointerEvent&)
{
    _awaitingClick = false;
}

void TowerSlotObject::OnPointerClick(Engine::PointerEvent&)
{
    const TowerObject* const tower = TouchedTower();
    // The exchange must come first in the condition, or the flag would stay set after a click on
    // an empty slot.
    if (!std::exchange(_awaitingClick, false) || !tower)
        return;
    _rangePreview->Object().SetActive(true);
    _rangePreview->Preview(tower->Data().GetRangePreview(*tower->Definition()), 0.25f, true);
}

} // namespace Client
