/*
 * Fills the screen that precedes a battle with the battlefield, the monsters, the player's deck
 * and the buttons that start or change the battle. PrepareView() resets what an earlier visit left
 * behind, then branches: a level or horde is filled at once, while a duel stays in a loading state
 * until ShowOpponent() delivers the opponent. The view keeps no battle data of its own and reads
 * the activity on every refresh. The deck comes through RefreshView(), and ShowOpponent() fills it
 * again. SetLoadingOpponent() and SetStartingBattle() both switch the play button, so the later
 * call decides its state.
 */
#include "BattleInformationViewController.h"

#include "BattleInfoPlayerNameplate.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "DeckInfoPanel.h"
#include "Engine/Data/Describe.h"
#include "Game/BattleField/LevelPreview.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"
#include "Game/Horde/HordeStatusView.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "LevelTypeTag.h"

namespace Client {

using namespace GameLogic;
using Engine::Color;
using Engine::Handle;
using Engine::SceneObject;

// The strings are separate from the member names, for example "field" for _levelPreview, so a
// member can be renamed while its string stays as it is.
DESCRIBE_CLASS(BattleInformationViewController)
{
    using View = BattleInformationViewController;
    describe.Field("layout", &View::_layout)
        .Field("play", &View::_playButton)
        .Field("editDeck", &View::_editDeckButton)
        .Field("loadingBar", &View::_battleLoadingBar)
        .Field("touchBlocker", &View::_touchBlocker)
        .Field("field", &View::_levelPreview)
        .Field("monsters", &View::_monstersPanel)
        .Field("monstersStage", &View::_monstersPanelBackground)
        .Field("deck", &View::_deckPanel)
        .Field("deckStage", &View::_deckPanelBackground)
        .Field("pveParts", &View::_pveParts)
        .Field("tag", &View::_levelTypeTag)
        .Field("horde", &View::_hordeStatusView)
        .Field("pvpParts", &View::_pvpParts)
        .Field("reroll", &View::_rerollButton)
        .Field("menu", &View::_pvpMenuButton)
        .Field("opponent", &View::_opponentNameplate)
        .Field("player", &View::_playerNameplate)
        .Field("trophyDelta", &View::_trophyDelta)
        .Field("tier", &View::_tierText)
        .Field("tierIcon", &View::_tierIcon)
        .Field("reward", &View::_opponentReward);
}

// Levels and hordes paint both panels in the deck colour. Duels use the other two, so that the two
// sides can be told apart.
static constexpr Color DeckPanelColor {0.28f, 0.32f, 0.77f};
static constexpr Color PlayerPanelColor {0.1f, 0.52f, 1};
static constexpr Color OpponentPanelColor {0.85f, 0.15f, 0.33f};

static void Show(const List<Handle<SceneObject>>& parts, bool isShown)
{
    for (const Handle<SceneObject>& part : parts)
        part->SetActive(isShown);
}

// ---- Before it opens -----------------------------------------------------------------------------------------------

void BattleInformationViewController::PrepareView()
{
    // The click handlers below capture this reference by reference, which binds them to the
    // activity itself and not to the local name. They stay usable after the method returns, for as
    // long as the activity lives.
    BattleInformationActivity& battle = Activity();
    // The last visit may have ended while an opponent was loading.
    SetLoadingOpponent(false);
    // Also enables the play button and lifts the touch blocker, which a battle started from this
    // view had left on.
    SetStartingBattle(false);
    SetOnCloseButtonClick([&battle] { battle.GoBack(); });
    OverrideShownResources({battle.EnergyType()});
    RefreshCosts();
    _playButton->OnClick = [this] { StartBattle(); };
    _editDeckButton->SetOnClick([&battle] { battle.StartTowerDeckEditing(); });

    const bool isHorde = battle.BattleType() == BattleType::Horde;
    _layout->SetTrigger(Engine::Animator::IdOf(IsPvp(battle.BattleType()) ? "Duel" : isHorde ? "Horde" : "Level"));
    // Has to come after SetLoadingOpponent(false), which shows the PvP parts whatever the battle
    // type is. Earlier, a level would open with the duel parts visible.
    Show(_pvpParts, IsPvp(battle.BattleType()));
    Show(_pveParts, IsPve(battle.BattleType()));
    _hordeStatusView->Object().SetActive(isHorde);
    if (isHorde) {
        _hordeStatusView->Initialize(battle.HordeHandler(), true);
        _hordeStatusView->Refresh();
    }
    if (IsPvp(battle.BattleType()))
        PreparePvpPreview();
    else
        PreparePvePreview();
}

// Needs a level configuration, which is dereferenced unchecked here, while RefreshCosts() copes
// without one. The deck panel gets just its colour here, as its cards come from RefreshDeck().
void BattleInformationViewController::PreparePvePreview()
{
    BattleInformationActivity& battle = Activity();
    SetTitle(battle.BattleType() == BattleType::Horde ? TextKey("alliance.tab.horde")
                                                      : TextKey("battle.level.number", battle.LevelDisplayNumber()));
    // PreparePvpPreview() switches it back on, because the same view can serve a level first and a
    // duel later.
    _rerollButton->Object().SetActive(false);
    const LevelConfiguration& level = *battle.LevelConfiguration();
    _levelPreview->Init(battle.ConfigurationManager(), level.Theme, level.BattlefieldId, false);
    ShowMonsters();
    _monstersPanelBackground->SetColor(DeckPanelColor);
    _deckPanelBackground->SetColor(DeckPanelColor);
    _levelTypeTag->Setup(level);
}

// Prepares what is known without an opponent: the battlefield from the PvP rules, the player's
// tier and the buttons. Nameplates, monsters, trophies and the reward wait for ShowOpponent().
void BattleInformationViewController::PreparePvpPreview()
{
    BattleInformationActivity& battle = Activity();
    const PvpConfiguration& rules = *battle.LogicConfiguration().Pvp;
    SetTitle("dialog.opponent_info.title");
    _levelPreview->Init(battle.ConfigurationManager(), rules.LevelTheme, rules.BattlefieldId, true);
    // Hides the preview, both card panels and the PvP parts, and disables play, reroll and deck
    // editing. ShowOpponent() undoes this.
    SetLoadingOpponent(true);
    _pvpMenuButton->OnClick = [this, &battle] { battle.ShowPvpDropdownMenu(_pvpMenuButton->Rectangle()); };
    _rerollButton->Object().SetActive(true);
    _rerollButton->SetOnClick([&battle] { battle.RerollOpponent(); });
    _monstersPanelBackground->SetColor(OpponentPanelColor);
    _deckPanelBackground->SetColor(PlayerPanelColor);
    const PvpTierConfigId& tier = battle.Progress().PvpTier()->Id;
    _tierText->SetKey(Language::GetPvpTierKey(tier));
    _tierIcon->SetSprite(IconsConfiguration::GetPvpTierIcon(tier));
}

// Reads the monsters from the activity, so in a duel the activity must already hold those of the
// opponent when ShowOpponent() calls this.
void BattleInformationViewController::ShowMonsters()
{
    BattleInformationActivity& battle = Activity();
    const bool isPve = IsPve(battle.BattleType());
    // In PvE the dialog gets the monster as it will fight. In a duel it gets the card definition
    // without an owned card id, as the card isn't the player's.
    const auto showInformation = [&battle, isPve](const MonsterDefinition& monster) {
        if (isPve)
            battle.Screens().ShowInBattleMonsterInformationDialog(monster);
        else
            battle.Screens().ShowCardInformationDialog(
                monster.ToCardDefinition(), {}, {.ShowWeaknessesExtraInfo = true});
    };
    _monstersPanel->Initialize(battle.Monsters(), showInformation, isPve);
}

void BattleInformationViewController::RefreshCosts()
{
    const BattleInformationActivity& battle = Activity();
    // Without a level configuration the battle costs 1 energy.
    const int cost = battle.LevelConfiguration() ? battle.LevelConfiguration()->EnergyCost : 1;
    const TextKey energy
        = Language::GetFriendlyCost(battle.EnergyType(), cost, battle.CurrentEnergy().GetCurrentAmount());
    // Battles that take no energy show the bare play text, without a price.
    _playButton->ButtonText()->SetKey(
        battle.TakesEnergy() ? TextKey::Combine("home.button.play", energy) : "home.button.play");
    // Set for every battle type, so the PvP rules must exist even when the reroll button is
    // hidden.
    const Bag& rerollCost = battle.LogicConfiguration().Pvp->RerollCost;
    _rerollButton->SetKey(Language::WithFriendlyCost("pvp.reroll", rerollCost, battle.Progress()));
}

// Rebuilds the cards from the current deck. The damage types of the monsters decide which towers
// are marked, so it has to run again when the opponent changes.
void BattleInformationViewController::RefreshDeck()
{
    _deckPanel->Initialize(CardType::Tower,
        {.OnCardClick =
                [&battle = Activity()](const CardInstance& card, bool isGreatPick) {
                    battle.Screens().ShowCardInformationDialog(card.Definition, card.Id,
                        {.IsUpgradingAllowed = true, .IsGreatPick = isGreatPick, .ShowWeaknessesExtraInfo = true});
                },
            .MonsterDamageTypes = Activity().MonsterDamageTypes()});
}

// ---- Opponents -----------------------------------------------------------------------------------------------------

void BattleInformationViewController::SetLoadingOpponent(bool isLoading)
{
    Show(_pvpParts, !isLoading);
    for (SceneObject* const part : {&_monstersPanel->Object(), &_levelPreview->Object(), &_deckPanel->Object()})
        part->SetActive(!isLoading);
    _playButton->SetInteractable(!isLoading);
    _rerollButton->SetIsInteractable(!isLoading);
    _editDeckButton->SetIsInteractable(!isLoading);
}

// Ends the loading state that PreparePvpPreview() began. The monsters are filled in before the
// panels reappear, so those of the previous opponent aren't shown again.
void BattleInformationViewController::ShowOpponent(const OpponentData& opponent)
{
    BattleInformationActivity& battle = Activity();
    ShowMonsters();
    SetLoadingOpponent(false);

    const GameProgress& progress = battle.Progress();
    const ProfileClientConfiguration& profiles = battle.ConfigurationManager().ProfileClientConfiguration();
    _opponentNameplate->Initialize(profiles.GetAvatar(opponent.AvatarId), opponent.Name, opponent.Trophies, true);
    _playerNameplate->Initialize(
        profiles.GetAvatar(progress.ProfileState->AvatarId), progress.ProfileState->Name, progress.Trophies, false);
    RefreshDeck();
    // A defeat can't take more trophies than the player has: with 12 trophies and a
    // TrophiesOnDefeat of 30, the text says 12.
    _trophyDelta->SetFormattedKey(
        "battle.info.trophy_delta", {opponent.TrophiesOnWin, std::min(opponent.TrophiesOnDefeat, progress.Trophies)});
    ShowReward(opponent);
}

/// A victory draws the same one, with the same seed.
void BattleInformationViewController::ShowReward(const OpponentData& opponent)
{
    const GameProgress& progress = Activity().Progress();
    const LogicConfiguration& configuration = Activity().LogicConfiguration();
    // At this checkpoint the reward is the fixed one of the tutorial, so neither the tier nor the
    // seed of the opponent matters.
    if (progress.TutorialsState->CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked)
        return _opponentReward->Init(configuration.Tutorials->PvpTutorialConfiguration.Rewards, false);
    const Ref<PvpTierConfiguration>& tier = GLH::Resolve(opponent.Tier, configuration.Pvp->Tiers);
    // A fresh generator for each call keeps the preview stable: showing the same opponent again
    // draws from the start of the same sequence. Drawing anything else from it first would change
    // the reward shown.
    auto random = DeterministicRandom::WithSeed(opponent.RewardSeed);
    _opponentReward->Init(tier->BattleReward->Draw(random, configuration, progress), false);
}

// ---- The battle ----------------------------------------------------------------------------------------------------

void BattleInformationViewController::StartBattle()
{
    // The activity decides whether the battle may start. On success the view locks itself, and
    // missing cards make the empty slots flash. Any other result changes nothing in this view.
    const OperationResult result = Activity().OnStartBattle();
    if (result == OperationResult::Ok)
        SetStartingBattle(true);
    else if (result == OperationResult::MissingCardsInTheDeck)
        _deckPanel->FlashMissingCards();
}

void BattleInformationViewController::SetStartingBattle(bool isStarting)
{
    _touchBlocker->SetActive(isStarting);
    _battleLoadingBar->SetActive(isStarting);
    _playButton->SetInteractable(!isStarting);
}

} // namespace Client
