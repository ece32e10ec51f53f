/*
 * Declares the entry for a quest slot, which its owner fills through Init or, for a locked slot,
 * InitInactive. Both can be called again on the same entry, as they set the visible parts anew.
 * The private methods are const because they change the objects behind the handles; only Init
 * changes the stored state.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Pictures/ObjectImage.h"
#include "Game/Common/Badges/HighlightIndicator.h"
#include "GameLogic/Quests/QuestsState.h"
#include "QorCore/UI/QorTextUIWithTimer.h"
#include "QuestPicture.h"

namespace Client {

class GameProgressManager;

/// A quest slot: its quest, or the level that unlocks it.
class QuestEntry final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(QuestEntry, QorCore::QorBehaviour);

public:
    DEFINE_MEMBER_ENUM(EntryState, NotAvailable, Active, Inactive, Completed);
    using Quest = Support::Ref<const GameLogic::QuestState>;

    // A null quest is allowed and gives the locked look. Otherwise the callback must be callable,
    // since an open entry calls it on a click with this same quest.
    void Init(const Quest& quest, std::function<void(const Quest&)> onClick);
    /// For a locked slot. Levels count from 0.
    void InitInactive(int levelUnlocked, const GameLogic::QuestSlotConfigId& slotId);

    // The state as of the last Init; it does not follow the clock.
    EntryState State() const { return _state; }
    QorButton& Button() const { return *_button; }

private:
    EntryState GetState(const Quest& quest) const;
    void ShowState() const;
    void ShowQuest(const GameLogic::QuestState& quest) const;
    void ShowTime(const GameLogic::QuestState& quest) const;
    void ShowBoss(const GameLogic::QuestState& quest) const;

    Engine::Handle<QorButton> _button;
    Engine::Handle<QuestPicture> _picture;
    Engine::Handle<Engine::Image> _smallIcon;
    Engine::Handle<QorCore::QorTextUI> _questNameText;
    Engine::Handle<HighlightIndicator> _newQuestBadge;
    // Shown for completed quests as well as active ones.
    Engine::Handle<Engine::SceneObject> _activeContents;
    Engine::Handle<Engine::SceneObject> _timerContainer;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timerText;
    // Unlike the active contents, hidden once the quest is completed.
    Engine::Handle<Engine::SceneObject> _monsterPlace;
    Engine::Handle<ObjectImage> _monsterPreview;
    Engine::Handle<Engine::SceneObject> _completedContents;
    Engine::Handle<Engine::SceneObject> _inactiveContents;
    Engine::Handle<QorCore::QorTextUIWithTimer> _inactiveTimerText;
    Engine::Handle<Engine::SceneObject> _notAvailableContents;
    // Written by InitInactive for a locked slot, so it belongs to the NotAvailable state and not
    // to Inactive.
    Engine::Handle<QorCore::QorTextUI> _inactiveText;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    EntryState _state {};
};

} // namespace Client
