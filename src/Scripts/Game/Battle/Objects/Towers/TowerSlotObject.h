#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "Game/Battle/Objects/CardRangePreview.h"
#include "Game/Battle/Objects/Towers/RankStarsUI.h"
#include "Game/Battle/Objects/Towers/TowerObject.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ActivityManager;

/// A place for a tower. While a card is dragged it shows whether the card can be dropped here, and previews the tower.
class TowerSlotObject final : public QorCore::QorBehaviour,
                              public Engine::PointerDownHandler,
                              public Engine::PointerHoldHandler,
                              public Engine::PointerExitHandler,
                              public Engine::PointerClickHandler {
    DESCRIBED_CLASS(TowerSlotObject, QorCore::QorBehaviour);

public:
    /// At the start of the battle.
    void Initialize(int maxTowerMergeRank) { _maxTowerMergeRank = maxTowerMergeRank; }

    void Place(TowerObject& tower);
    /// Null when the slot is empty.
    TowerObject* Tower() const { return _tower.Get(); }
    /// Whether the tower here is of that kind.
    bool HoldsSame(const GameLogic::TowerConfigId& tower) const;
    /// Whether it is, and can't be merged further.
    bool IsAtLastRank(const GameLogic::TowerConfigId& tower) const;

    void SetHighlighted(bool highlight, bool isMerge);
    void PreviewTower(const GameLogic::TowerDefinition& towerDefinition, const TowerClientData& data);
    void RemoveTowerPreview();

    // A tap shows the tower's range, a long press its information.

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerHold(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    /// Null when the slot is empty or a dialog is open.
    TowerObject* TouchedTower() const;

    Engine::Handle<Engine::SceneObject> _slotGraphic;
    Engine::Handle<Engine::SceneObject> _highlight;
    Engine::Handle<Engine::SceneObject> _mergeHighlight;
    Engine::Handle<Engine::SceneObject> _towerPreviewContainer;
    Engine::Handle<CardRangePreview> _rangePreview;
    /// Plays a sound when a tower is replaced.
    Engine::Handle<Engine::SceneObject> _swap;
    Engine::Handle<RankStarsUI> _previewStars;
    Engine::Handle<ActivityManager> _activityManager;

    Engine::Handle<TowerObject> _tower;
    int _maxTowerMergeRank = 0;
    std::optional<GameLogic::TowerConfigId> _currentPreviewId;
    Engine::Handle<Engine::SceneObject> _towerPreviewInstance;
    bool _awaitingClick = false;
    /// In unscaled seconds.
    double _lastMouseDown = 0;
};

} // namespace Client
