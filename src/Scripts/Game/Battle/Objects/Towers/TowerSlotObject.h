#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "Game/Battle/Objects/CardRangePreview.h"
#include "Game/Battle/Objects/Towers/RankStarsUI.h"
#include "Game/Battle/Objects/Towers/TowerObject.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ActivityManager;

/// A place for a tower. While a card is dragged it shows whether it may be dropped here, and the tower as it would
/// stand.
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
    /// What stands here, or null.
    TowerObject* Tower() const { return _tower.Get(); }
    /// Whether the tower here is of that kind.
    bool HoldsSame(const GameLogic::TowerConfigId& tower) const;
    /// Whether it is, and can't be merged any more.
    bool IsAtLastRank(const GameLogic::TowerConfigId& tower) const;

    void SetHighlighted(bool highlight, bool isMerge);
    void PreviewTower(const GameLogic::TowerDefinition& towerDefinition, const TowerClientData& data);
    void RemoveTowerPreview();

    // A touch shows how far the tower reaches, a long one all about it.

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerHold(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    /// What a touch would ask about, or null.
    TowerObject* TouchedTower() const;

    Engine::Handle<Engine::SceneObject> _slotGraphic;
    Engine::Handle<Engine::SceneObject> _highlight;
    Engine::Handle<Engine::SceneObject> _mergeHighlight;
    Engine::Handle<Engine::SceneObject> _previewContainer;
    Engine::Handle<CardRangePreview> _rangePreview;
    /// Sounds when another tower stood here.
    Engine::Handle<Engine::SceneObject> _swap;
    Engine::Handle<RankStarsUI> _previewStars;
    Engine::Handle<ActivityManager> _activityManager;

    Engine::Handle<TowerObject> _tower;
    int _maxTowerMergeRank = 0;
    std::optional<GameLogic::TowerConfigId> _currentPreviewId;
    Engine::Handle<Engine::SceneObject> _ghost;
    bool _isPressed = false;
    /// In seconds since the game began, pauses included.
    double _pressTime = 0;
};

} // namespace Client
