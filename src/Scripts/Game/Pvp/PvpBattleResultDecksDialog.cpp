/*
 * Shows the two decks of one duel, monsters on one side and towers on the other, each with the
 * avatar and name of its player. PrepareDialog assigns the sides from _pvpResult, which must be
 * set before it runs. The monster cards are fixed widgets that are shown or hidden, while tower
 * cards are copied from a template into their slots. Both end in Show, which makes a press open
 * the card's information.
 */
#include "PvpBattleResultDecksDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(PvpBattleResultDecksDialog)
{
    describe.Field("card", &PvpBattleResultDecksDialog::_cardTemplate)
        .Field("monsters", &PvpBattleResultDecksDialog::_monsterCards)
        .Field("towers", &PvpBattleResultDecksDialog::_towerSlots)
        .Field("monstersAvatar", &PvpBattleResultDecksDialog::_monstersAvatar)
        .Field("monstersName", &PvpBattleResultDecksDialog::_monstersName)
        .Field("towersAvatar", &PvpBattleResultDecksDialog::_towersAvatar)
        .Field("towersName", &PvpBattleResultDecksDialog::_towersName)
        .Inject("configurationManager", &PvpBattleResultDecksDialog::_configurationManager)
        .Inject("gameProgressManager", &PvpBattleResultDecksDialog::_gameProgressManager)
        .Inject("activityManager", &PvpBattleResultDecksDialog::_activityManager);
}

void PvpBattleResultDecksDialog::PrepareDialog()
{
    const ProfileClientConfiguration& profiles = _configurationManager->ProfileClientConfiguration();
    const PlayerData& opponent = *_pvpResult->Opponent;
    const ProfileState& player = *_gameProgressManager->CurrentProgress().ProfileState;
    // Attackers bring towers, defenders monsters.
    const bool isPlayerAttacked = _pvpResult->IsAsync;
    // In an asynchronous duel the opponent gets the tower side and the player the monster side;
    // otherwise it is the other way round.
    profiles.ShowPlayer(opponent.AvatarId, opponent.Name, isPlayerAttacked ? *_towersAvatar : *_monstersAvatar,
        isPlayerAttacked ? *_towersName : *_monstersName);
    profiles.ShowPlayer(player.AvatarId, player.Name, isPlayerAttacked ? *_monstersAvatar : *_towersAvatar,
        isPlayerAttacked ? *_monstersName : *_towersName);
    // A missing deck counts as an empty one, which hides all its cards or slots.
    SetupMonsters(_pvpResult->MonsterDeck.value_or(Deck()));
    SetupTowers(_pvpResult->TowerDeck.value_or(Deck()));
}

void PvpBattleResultDecksDialog::SetupMonsters(const Deck& deck) const
{
    // Loops over the widgets, not the deck: with five widgets and three cards, the last two are
    // hidden.
    for (int i = 0; i < _monsterCards.Count(); ++i) {
        _monsterCards[i]->Object().SetActive(i < deck.Count());
        if (i < deck.Count())
            Show(*_monsterCards[i], deck[i]);
    }
}

void PvpBattleResultDecksDialog::SetupTowers(const Deck& deck) const
{
    for (int i = 0; i < _towerSlots.Count(); ++i) {
        Engine::SceneObject& slot = _towerSlots[i]->Object();
        // Removes the card of an earlier run, as each run adds a copy to the slot.
        QorCore::UiTools::DestroyAllChildrenImmediate(slot);
        slot.SetActive(i < deck.Count());
        if (i < deck.Count())
            Show(Copy(*_cardTemplate, &slot), deck[i]);
    }
}

void PvpBattleResultDecksDialog::Show(MiniCard& face, const CardDefinition& card) const
{
    // The handler copies the card, because the deck may be a temporary that is gone long before a
    // press.
    face.Init(card, [screens = _activityManager, card] { screens->ShowCardInformationDialog(card); });
}

} // namespace Client
