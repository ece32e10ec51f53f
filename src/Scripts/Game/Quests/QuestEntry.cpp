/*
 * Draws one quest slot in one of four states. Init derives the state from the quest and the
 * current progress time, switches the matching groups of objects on or off, and then fills in
 * picture, name, badge and timers if there is a quest. The state must be set first, since the
 * later steps read it. It is worked out only in Init, so a quest that starts or ends meanwhile
 * needs another call.
 */
#include "QuestEntry.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Counters/ClientTimer.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/Badges/HighlightEvaluations.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(QuestEntry)
{
    describe.Field("button", &QuestEntry::_button)
        .Field("picture", &QuestEntry::_picture)
        .Field("icon", &QuestEntry::_smallIcon)
        .Field("name", &QuestEntry::_questNameText)
        .Field("badge", &QuestEntry::_newQuestBadge)
        .Field("open", &QuestEntry::_activeContents)
        .Field("timer", &QuestEntry::_timerContainer)
        .Field("timeLeft", &QuestEntry::_timerText)
        .Field("bossPlace", &QuestEntry::_monsterPlace)
        .Field("boss", &QuestEntry::_monsterPreview)
        .Field("completed", &QuestEntry::_completedContents)
        .Field("upcoming", &QuestEntry::_inactiveContents)
        .Field("timeUntilStart", &QuestEntry::_inactiveTimerText)
        .Field("locked", &QuestEntry::_notAvailableContents)
        .Field("unlocks", &QuestEntry::_inactiveText)
        .Inject("gameProgressManager", &QuestEntry::_gameProgressManager)
        .Inject("configurationManager", &QuestEntry::_configurationManager);
}

void QuestEntry::Init(const Quest& quest, std::function<void(const Quest&)> onClick)
{
    EnsureInjection();
    _state = GetState(quest);
    ShowState();
    // The handler holds its own reference to the quest, so the click passes on the quest that was
    // drawn, even if the slot has changed since.
    _button->OnClick = [quest, onClick = std::move(onClick)] { onClick(quest); };
    if (quest)
        ShowQuest(*quest);
    else
        _newQuestBadge->Disable();
}

void QuestEntry::InitInactive(int levelUnlocked, const QuestSlotConfigId& slotId)
{
    // Without a quest the state is NotAvailable, which hides the button, so the empty callback is
    // not reached by a tap.
    Init(nullptr, nullptr);
    // Each slot has its own text key. The level is shown counting from 1: a value of 4 is written
    // as 5.
    _inactiveText->SetFormattedKey("unlocks.on.level." + slotId.ToString(), {levelUnlocked + 1});
}

QuestEntry::EntryState QuestEntry::GetState(const Quest& quest) const
{
    if (!quest)
        return EntryState::NotAvailable;
    // Activity is tested before completion, so a completed quest that is not running counts as
    // Inactive.
    if (!quest->IsActive(_gameProgressManager->CurrentProgress().Time))
        return EntryState::Inactive;
    return quest->IsCompleted(*_configurationManager->LogicConfiguration()->Quests) ? EntryState::Completed
                                                                                    : EntryState::Active;
}

void QuestEntry::ShowState() const
{
    // A completed quest stays open to taps and keeps the common contents; it only loses the boss
    // and gains the completed mark.
    const bool isOpen = _state == EntryState::Active || _state == EntryState::Completed;
    _button->SetIsInteractable(isOpen);
    _button->Object().SetActive(_state != EntryState::NotAvailable);
    _activeContents->SetActive(isOpen);
    _monsterPlace->SetActive(_state == EntryState::Active);
    _completedContents->SetActive(_state == EntryState::Completed);
    _inactiveContents->SetActive(_state == EntryState::Inactive);
    _notAvailableContents->SetActive(_state == EntryState::NotAvailable);
}

void QuestEntry::ShowQuest(const QuestState& quest) const
{
    const QuestClientData& look = _configurationManager->BattleConfig().GetQuestClientData(quest.Id);
    _picture->Show(look);
    _smallIcon->SetSprite(look.SmallImage());
    _questNameText->SetKey(Language::GetQuestNameKey(quest.Id));
    _newQuestBadge->Configure(NewQuestEvaluation::GetQuestId(quest), {HighlightType::NewQuest});
    ShowTime(quest);
    // The boss's place is visible only in this state, so the model is not created for the others.
    if (_state == EntryState::Active)
        ShowBoss(quest);
}

void QuestEntry::ShowTime(const QuestState& quest) const
{
    // A timeless quest has no end to count down to, so its timer is hidden, though its text is
    // still set below.
    _timerContainer->SetActive(!quest.IsTimeless());
    const auto countDown = [&](QorCore::QorTextUIWithTimer& text, int64_t end) {
        // The timer takes a remaining span and not a point in time: an end at 5000 with progress
        // at 4400 gives 600 seconds. The text's callback copies the timer, because it outlives
        // this function.
        const ClientTimer timer(end - _gameProgressManager->CurrentProgress().Time);
        text.SetKeyWithTimer([timer] { return timer.SecondsLeft(); });
    };
    // Both texts are set whatever the state; ShowState has already decided which contents are
    // visible.
    countDown(*_timerText, quest.EndTime);
    countDown(*_inactiveTimerText, quest.StartTime);
}

void QuestEntry::ShowBoss(const QuestState& quest) const
{
    constexpr float LargerThanInBattles = 2;
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    BattleClientConfiguration& looks = _configurationManager->BattleConfig();
    // The rules name the final boss, and its id leads to the data for its looks.
    const MonsterClientData& boss
        = looks.GetMonsterData(rules.Quests->GetQuestConfig(quest.Id)->GetFinalBoss(rules)->Id);
    _monsterPreview->InstantiateToImage(boss.GetTemplate());
    // The preview keeps the proportions between monsters: a scale of 1.5 in the data becomes 3
    // here.
    _monsterPreview->SetScale(Engine::Vector2::One * (boss.Scale * LargerThanInBattles));
    _monsterPreview->SetPosition(looks.GetQuestClientData(quest.Id).PreviewPosition);
}

} // namespace Client
