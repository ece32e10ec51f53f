/*
 * Runs the screen between choosing a battle and starting it. ConfigureActivity stores the battle,
 * PrepareActivity derives a level's monsters from it, and EnterActivity gets an opponent for a
 * duel. An opponent from the server passes through RequestOpponent and OnOpponentFound, and ends
 * either in SetupOpponent or in a dialog that offers a way out. _isOpponentAwaited ties these
 * together: whoever clears it first, the answer, a replaced progress or leaving the screen,
 * decides what happens. LessonStep lets tutorials change how the battle starts and whether it
 * takes energy.
 */
#include "BattleInformationActivity.h"

#include "BattleInformationViewController.h"
#include "CommonUI/InformationBox/InformationBox.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Engine::WhileAlive;
using QorCore::TextKey;
using Support::QorLog;

DESCRIBE_CLASS(BattleInformationActivity)
{
    describe.Inject("allianceManager", &BattleInformationActivity::_allianceManager)
        .Inject("gameProgressManager", &BattleInformationActivity::_gameProgressManager)
        .Inject("configurationManager", &BattleInformationActivity::_configurationManager);
}

void BattleInformationActivity::ConfigureActivity(GameLogic::BattleType type,
    std::function<OperationResult()> onStartBattle, Ref<GameLogic::LevelConfiguration> level, int levelDisplayNumber)
{
    // These values must be set before PrepareActivity, which reads the level, and before
    // EnterActivity, which asks for an opponent only if the type is a duel.
    _battleType = type;
    _onStartBattle = std::move(onStartBattle);
    _levelConfiguration = std::move(level);
    _levelDisplayNumber = levelDisplayNumber;
}

// ---- What it is about ----------------------------------------------------------------------------------------------

const HordeHandler& BattleInformationActivity::HordeHandler() const
{
    return _allianceManager->HordeHandler();
}

const GameProgress& BattleInformationActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

const LogicConfiguration& BattleInformationActivity::LogicConfiguration() const
{
    return *_configurationManager->LogicConfiguration();
}

BattleInformationViewController& BattleInformationActivity::InformationView() const
{
    // The cast is unchecked, so this activity must be paired with a
    // BattleInformationViewController.
    return static_cast<BattleInformationViewController&>(*View());
}

EnergyType BattleInformationActivity::EnergyType() const
{
    using GameLogic::BattleType;
    using GameLogic::EnergyType;
    // A tutorial level has no energy of its own and ends in the exception, which CurrentEnergy
    // passes on. Callers have to rule that type out first.
    switch (_battleType) {
    case BattleType::MainLevel:
        return EnergyType::PveEnergy;
    case BattleType::QuestLevel:
        return EnergyType::QuestEnergy;
    case BattleType::Pvp:
        return EnergyType::PvpEnergy;
    case BattleType::Horde:
        return EnergyType::HordeEnergy;
    case BattleType::TutorialLevel:
        break;
    }
    throw ArgumentOutOfRangeException("No energy for battles of the type " + ToText(_battleType));
}

const TimedResourceState& BattleInformationActivity::CurrentEnergy() const
{
    return *Progress().GetEnergy(EnergyType());
}

void BattleInformationActivity::PreparePveMonsters()
{
    // The damage types are added to what is there, so PrepareActivity clears them beforehand.
    // Weaknesses for the tower deck are later looked up from this set.
    _monsters = _levelConfiguration->GetMonsterDefinitions(LogicConfiguration());
    for (const Ref<MonsterDefinition>& monster : _monsters)
        _monsterDamageTypes.Add(monster->DamageType);
}

void BattleInformationActivity::PreparePvpMonsters(const OpponentData& opponent)
{
    const GameLogic::LogicConfiguration& configuration = LogicConfiguration();
    // A reroll brings another opponent while the screen stays open, so the previous one's monsters
    // must go first.
    _monsterDamageTypes.Clear();
    _monsters.Clear();
    for (const CardDefinition& card : opponent.MonsterDeck) {
        const auto& monster = configuration.Battle->GetMonsterConfiguration(card.ConfigId.AsMonsterConfigId());
        // The count before adding is the card's index in the deck: the first card asks for the
        // multiplier of index 0, the second for index 1. Moving this below the Add would shift
        // each multiplier by one.
        const Fix health = configuration.Pvp->GetHealthMultiplierForDeckIndex(_monsters.Count());
        _monsters.Add(monster->ToPvpDefinition(card.Level, Fix::One, health, configuration));
        _monsterDamageTypes.Add(_monsters.Last()->DamageType);
    }
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void BattleInformationActivity::PrepareActivity()
{
    // Clearing comes before the check, so a duel, which has no level, starts with empty lists
    // until SetupOpponent fills them.
    _monsters.Clear();
    _monsterDamageTypes.Clear();
    if (_levelConfiguration)
        PreparePveMonsters();
}

void BattleInformationActivity::EnterActivity()
{
    Heard.Add(_gameProgressManager, &GameProgressManager::OnProgressSet,
        [this](const GameProgress&, Networking::UpdateProgressReason reason) {
            // An update that changed nothing must not end the wait, as the opponent may still
            // arrive.
            if (reason != Networking::UpdateProgressReason::NotChanged)
                GiveUpWaiting();
        });
    Heard.Add(_gameProgressManager, &GameProgressManager::OnTick, [this] {
        // A battle that opens has taken its energy already, which would seem to be missing.
        if (!_configurationManager->IsBattlePlayed)
            InformationView().RefreshCosts();
    });
    if (!IsPvp(_battleType))
        return;
    // The lesson has an opponent of its own, who is easy to beat.
    if (Progress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked)
        SetupOpponent(*LogicConfiguration().Tutorials->PvpTutorialConfiguration.MockOpponentData);
    else
        RequestOpponent(false);
}

void BattleInformationActivity::LeaveActivity()
{
    // An answer that arrives after leaving finds the flag cleared, and OnOpponentFound drops it
    // without opening a dialog over another screen.
    _isOpponentAwaited = false;
}

void BattleInformationActivity::GoBack()
{
    // While progress can't be modified, the player stays here and the attempt is only logged. The
    // dialogs' OK and cancel buttons end in this check too.
    if (!_gameProgressManager->CanModifyProgress())
        return QorLog::Info("Tried to leave activity but request opponent is in progress!");
    ResumeParentActivity();
}

void BattleInformationActivity::GiveUpWaiting()
{
    // The exchange clears the flag as it reads it, so a second update doesn't show the dialog
    // again. If no opponent was awaited, a battle may have been starting, and the view is taken
    // out of that state.
    if (std::exchange(_isOpponentAwaited, false))
        ShowNoOpponentDialog();
    else
        InformationView().SetStartingBattle(false);
}

// ---- The battle ----------------------------------------------------------------------------------------------------

/// An update may disable duels while the screen is open.
bool BattleInformationActivity::IsSwitchedOff() const
{
    return IsPvp(_battleType) && !Progress().PvpEnabledAndUnlocked();
}

OperationResult BattleInformationActivity::OnStartBattle()
{
    // This is checked before the lessons, so a disabled duel isn't started even when the tutorial
    // is at its battle step.
    if (IsSwitchedOff())
        return ActivityManager->HandleStartBattleOperationResult(OperationResult::NotSupported, nullptr);
    // The three lesson steps handled here bypass _onStartBattle. TakesEnergy names the same steps,
    // so a step added to one belongs in the other.
    switch (LessonStep()) {
    case TutorialStepId::SecondBattleInfoView:
    case TutorialStepId::QuestsUnlockedLevelPlay:
        // HandleTutorialStepIfNeeded has confined the player to the play button for these steps,
        // so input is released before the tutorial moves on and the battle opens.
        ActivityManager->AllowAllPlayerInput();
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
        _gameProgressManager->StartTutorialBattle(
            [this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
        return OperationResult::Ok;
    case TutorialStepId::PvpBattle:
        ActivityManager->AllowAllPlayerInput();
        // This ends the story that HandleTutorialStepIfNeeded shows for this step when the tower
        // deck is full.
        ActivityManager->EndStory();
        return ActivityManager->HandleStartBattleOperationResult(
            Progress().BattlingState->CanStartPvpBattle(true), [this] {
                _gameProgressManager->StartPvpBattle(
                    true, [this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
            });
    default:
        return _onStartBattle();
    }
}

void BattleInformationActivity::StartTowerDeckEditing()
{
    // The damage types come from the monsters now shown. In a duel without an opponent the set is
    // empty, so the lookup gets no types.
    ActivityManager->StartTowerDeckEditActivity(
        LogicConfiguration().Battle->DamageTypeConfiguration->GetWeaknessesForDamageTypes(_monsterDamageTypes));
}

// ---- Opponents -----------------------------------------------------------------------------------------------------

void BattleInformationActivity::RequestOpponent(bool reroll)
{
    // The flag is set before the request goes out, so that an answer counts however early it
    // comes.
    _isOpponentAwaited = true;
    _gameProgressManager->RequestOpponent(
        reroll, WhileAlive(this, [this](const Ref<OpponentDataResponse>& response) { OnOpponentFound(*response); }));
}

void BattleInformationActivity::OnOpponentFound(const OpponentDataResponse& response)
{
    // The answer counts even while a dialog lies above the screen.
    if (!std::exchange(_isOpponentAwaited, false))
        return;
    // Checked first because the branches below dereference the data, even the one for a version
    // mismatch, whose dialog names the opponent.
    if (!response.Data) {
        QorLog::Warn("Current opponent is empty for opponent status: " + ToText(response.Status));
        return ShowNoOpponentDialog();
    }
    const bool isPlayable = response.Status == OpponentStatus::Ok;
    // An opponent can be reported as Ok and still hold a monster that this configuration lacks.
    // That is treated like a version mismatch and keeps PreparePvpMonsters from looking up unknown
    // cards.
    if (response.Status == OpponentStatus::VersionMismatch || (isPlayable && !IsKnown(*response.Data)))
        return ShowCannotAttackDialog("VersionMismatch", "opponent_version_mismatch", *response.Data);
    if (isPlayable)
        return SetupOpponent(*response.Data);
    if (response.Status == OpponentStatus::Error) {
        QorLog::Error("The server couldn't provide an opponent for us due to an error. This needs to be investigated "
                      "by looking at the server logs.");
    } else {
        QorLog::Warn("Received an unsupported OpponentDataResponse: " + ToText(response.Status));
    }
    ShowNoOpponentDialog();
}

bool BattleInformationActivity::IsKnown(const OpponentData& opponent) const
{
    const GameLogic::LogicConfiguration& configuration = LogicConfiguration();
    const auto isMonsterKnown = [&](const CardDefinition& card) {
        const MonsterConfigId& id = card.ConfigId.AsMonsterConfigId();
        // An id that isn't a monster's is caught before the lookup. A monster that is known but
        // has no PvpDetails fails as well, since it can't take part in a duel.
        const auto* const monster = id ? configuration.Battle->Monsters.TryGetValue(id) : nullptr;
        return monster && (*monster)->PvpDetails;
    };
    // A deck may be larger than MonsterDeckSize but not smaller: with a size of 5, four cards are
    // refused even if all are known.
    return opponent.Tier && configuration.Pvp->Tiers.ContainsKey(opponent.Tier)
        && opponent.MonsterDeck.Count() >= configuration.Battle->MonsterDeckSize
        && std::all_of(opponent.MonsterDeck.begin(), opponent.MonsterDeck.end(), isMonsterKnown);
}

void BattleInformationActivity::SetupOpponent(const OpponentData& opponent)
{
    // The monsters are prepared first, so Monsters and MonsterDamageTypes already describe this
    // opponent when the view is told to show it.
    PreparePvpMonsters(opponent);
    InformationView().ShowOpponent(opponent);
}

void BattleInformationActivity::RerollOpponent()
{
    const OperationResult result = Progress().BattlingState->CanRerollOpponent();
    // This comes before the result is judged, so a player whose duels are switched off reads that,
    // and not that gems or gold are missing.
    if (IsSwitchedOff())
        return ActivityManager->ShowLightweightNotification("common.coming_soon");
    if (result == OperationResult::NotEnoughGems)
        return ActivityManager->ShowLightweightNotification("common.not_enough_gems");
    if (result == OperationResult::NotEnoughGold)
        return ActivityManager->ShowLightweightNotification("common.not_enough_gold");
    if (result != OperationResult::Ok)
        return QorLog::Error("Unexpected error trying to reroll " + ToText(result));
    // Loading is shown only after all checks have passed; the refusals above leave the current
    // opponent on display.
    InformationView().SetLoadingOpponent(true);
    RequestOpponent(true);
}

// ---- Dialogs -------------------------------------------------------------------------------------------------------

/// The dialog lies directly above this screen.
std::function<void()> BattleInformationActivity::CloseDialogAnd(std::function<void()> goOn)
{
    return WhileAlive(this, [this, goOn = std::move(goOn)] {
        // Resuming this activity closes the dialog. The action waits until that is done and is
        // dropped if this screen isn't the active one by then, so it can't go back or reroll from
        // behind another screen.
        ResumeParentActivity([this, goOn] {
            if (Status == ActivityStatus::Active)
                goOn();
        });
    });
}

void BattleInformationActivity::ShowNoOpponentDialog()
{
    // The single button closes the dialog and then leaves the screen, since there is no battle to
    // start without an opponent.
    ActivityManager->ShowSimpleDialog({"NoOpponentFound", "pvp.no_opponent.title", "pvp.no_opponent.message",
        {{"common.ok", CloseDialogAnd([this] { GoBack(); }), GenericButtonStyle::Blue}}, DialogType::DecisionNeeded,
        SimpleDialog::HighPriority, DialogSize::Medium});
}

void BattleInformationActivity::ShowCannotAttackDialog(
    const std::string& trackingId, const std::string& messageId, const OpponentData& opponent)
{
    const auto reroll = WhileAlive(this, [this] {
        // A player who can't pay needs the other button, so the dialog stays.
        if (Progress().BattlingState->CanRerollOpponent() == OperationResult::Ok)
            CloseDialogAnd([this] { RerollOpponent(); })();
        else
            RerollOpponent();
    });
    // The id is the stem of both texts: "opponent_version_mismatch" gives
    // "pvp.opponent_version_mismatch.title" and the same with ".message", which also receives the
    // opponent's name.
    const std::string id = "pvp." + messageId;
    ActivityManager->ShowSimpleDialog(
        {trackingId, id + ".title", {id + ".message", ProfileClientConfiguration::GetShownName(opponent.Name)},
            {{"pvp.reroll", reroll, GenericButtonStyle::Blue},
                {"common.cancel", CloseDialogAnd([this] { GoBack(); }), GenericButtonStyle::Blue}},
            DialogType::DecisionNeeded, SimpleDialog::HighPriority, DialogSize::Medium});
}

void BattleInformationActivity::ShowPvpDropdownMenu(const Engine::Rectangle& anchor)
{
    Client::ActivityManager& screens = *ActivityManager;
    // Each entry hides the box before it opens its screen. The entries hold on to the activity
    // manager and not to this activity.
    const auto entry = [&screens](TextKey key, void (EntryPoints::*open)()) {
        return InformationBoxButton {{std::move(key), [&screens, open] {
                                          screens.HideInformationBox();
                                          (screens.*open)();
                                      }}};
    };
    screens.InformationBox().Show(
        {.Content = {entry("leaderboard.title", &Client::ActivityManager::StartLeaderboardActivity),
             entry("dialog.opponent_info.history", &Client::ActivityManager::ShowPvpHistoryDialog),
             entry("dialog.opponent_info.edit_monster_deck", &Client::ActivityManager::StartMonsterDeckEditActivity)},
            .TargetTransform = anchor});
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

/// The lesson about duels may be pending while the player goes on with levels.
TutorialStepId BattleInformationActivity::LessonStep() const
{
    const bool isAboutDuels = Progress().TutorialsState->IsTutorialInProgress(TutorialId::Pvp);
    // With the duel lesson at PvpBattle, a main level gets None here, so it starts through
    // _onStartBattle and takes energy as usual. In a duel the same step is returned unchanged.
    return isAboutDuels && !IsPvp(_battleType) ? TutorialStepId::None : _gameProgressManager->CurrentTutorialStep();
}

bool BattleInformationActivity::TakesEnergy() const
{
    const TutorialStepId step = LessonStep();
    return step != TutorialStepId::SecondBattleInfoView && step != TutorialStepId::QuestsUnlockedLevelPlay
        && step != TutorialStepId::PvpBattle;
}

void BattleInformationActivity::HandleTutorialStepIfNeeded()
{
    // The costs depend on the lesson step through TakesEnergy, so they are refreshed on each call,
    // before a branch can return.
    InformationView().RefreshCosts();
    switch (LessonStep()) {
    case TutorialStepId::SecondBattleInfoView:
    case TutorialStepId::QuestsUnlockedLevelPlay:
        return ActivityManager->ForcePlayerTap(InformationView().PlayButton(), PointerDirection::Up, Shade::Dark);
    case TutorialStepId::QuestsUnlockedLevelPick:
        // Input is blocked before the tutorial advances, so the player can't tap anything between
        // this step and the next.
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case TutorialStepId::PvpUnlockedGoToPvp:
    case TutorialStepId::PvpMonsterDeckSave:
        ActivityManager->AllowAllPlayerInput();
        ActivityManager->EndStory();
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case TutorialStepId::PvpBattle:
        // The step isn't advanced here. A player without a full tower deck is sent to the deck
        // editor, and the next call at this step checks the deck again and can then point to the
        // play button.
        if (Progress().CardsState->TowerDeckFull()) {
            ActivityManager->ForcePlayerTap(InformationView().PlayButton(), PointerDirection::Up, Shade::Dark);
            return ActivityManager->ShowCurrentTutorialStepStory();
        }
        ActivityManager->ShowLightweightNotification("pvp.deck_not_full");
        return ActivityManager->ForcePlayerTap(InformationView().EditDeckButton(), PointerDirection::Up, Shade::Dark);
    default:
        return;
    }
}

} // namespace Client
