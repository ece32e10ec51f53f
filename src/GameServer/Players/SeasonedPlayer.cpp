/*
 * Works on the progress passed in and stores nothing itself. Levels are completed first to unlock
 * features, then milestone rewards and quests follow, and the gifts are gathered in one bag and
 * added together. The decks come after that, since they are built from the cards the player owns
 * by then, and accepting the current terms of service is the last step.
 */
#include "GameServer/Players/SeasonedPlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Tutorials/TutorialsState.h"

namespace GameServer {

using namespace GameLogic;

/// The first copy of each different card, as many as the deck takes.
static List<CardInstanceId> MakeDeck(const CardsState::CardTable& cards, int size)
{
    List<CardInstanceId> deck;
    List<CardConfigId> taken;
    for (const auto& [id, card] : cards) {
        // The size is a limit, not a promise: with fewer different cards than places, the deck
        // stays shorter. For copies A, A, B and size 2, the second A is skipped and the deck holds
        // A and B.
        if (deck.Count() == size || taken.Contains(card->Definition.ConfigId))
            continue;
        deck.Add(id);
        taken.Add(card->Definition.ConfigId);
    }
    return deck;
}

void MakeSeasoned(GameProgress& progress, bool knowsAllLessons)
{
    const LogicConfiguration& config = *progress.GetConfig();
    for (const EnumInfo::Member& tutorial : EnumInfoOf(TutorialId()).Members()) {
        const auto id = TutorialId(tutorial.Value);
        // Onboarding is completed in both cases, and None is skipped in both.
        if (id == TutorialId::Onboarding || (id != TutorialId::None && knowsAllLessons))
            progress.TutorialsState->TutorialStates.Set(id, {.Id = id, .Completed = true});
    }
    const auto isAllUnlocked = [&] {
        return progress.PvpUnlocked() && progress.QuestsUnlocked() && progress.FusionUnlocked()
            && progress.UpgradingUnlocked() && progress.AlliancesUnlocked() && progress.DiscardHandUnlocked()
            && progress.JokersUnlocked();
    };
    // The second condition ends the loop when the levels run out, even if the configuration leaves
    // some feature locked.
    while (!isAllUnlocked() && !progress.MainLevelsState->AllLevelsCompleted())
        progress.CompleteMainLevel();
    while (progress.MainLevelsState->HasPendingMilestoneRewards())
        progress.MainLevelsState->CollectPendingMilestoneReward();
    // Each call fills one quest slot, as on the road, where slots open one after the other.
    for (int place = 0; place < config.Quests->QuestRotations.Count(); ++place)
        progress.QuestsState->RefreshQuests();

    Bag gifts;
    for (const EnumInfo::Member& currency : EnumInfoOf(CurrencyType()).Members()) {
        const auto type = CurrencyType(currency.Value);
        // Trophies stay out of the bag, because AddTrophies below grants them.
        if (type != CurrencyType::None && type != CurrencyType::Trophies)
            gifts.Add(type, type == CurrencyType::Gold ? 20000 : 500);
    }
    progress.AddTrophies(40);
    for (const EmblemConfigId& emblem : config.Inventory->Emblems.Keys())
        gifts.Add(ItemConfigId(emblem), 50);
    // Towers twice, for fusions.
    for (const TowerConfigId& tower : config.Battle->GetOwnableTowers(progress.Time)->Keys())
        gifts.Add(CardConfigId(tower), 2);
    for (const MonsterConfigId& monster : config.Battle->GetOwnableMonsters(progress.Time)->Keys())
        gifts.Add(CardConfigId(monster), 1);
    // Must come before the decks are made, because MakeDeck picks from the owned cards.
    progress.AddBag(gifts);

    CardsState& cards = *progress.CardsState;
    cards.UpdateTowerDeck(MakeDeck(cards.OwnedTowers(), cards.CurrentTowerDeckSize()));
    cards.UpdateMonsterDeck(MakeDeck(cards.OwnedMonsters(), cards.CurrentMonsterDeckSize()));
    AcceptTermsOfServiceOperation terms(config.Legal->TermsOfServiceCurrentVersion);
    progress.Apply(terms);
}

} // namespace GameServer
