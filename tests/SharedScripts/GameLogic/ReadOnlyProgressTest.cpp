/*
 * States at compile time what a const GameProgress allows: first the changes that need a non-const
 * one, then the types that a reader gets from it. Nothing here runs, and a broken rule stops the
 * build. The expressions serve for their types alone, so empty ids and index 0 need no matching
 * element.
 */
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ShopState.h"

// Screens may only read the progress: a change that the server does not know would lead to a conflict. The compiler
// checks this.

using namespace GameLogic;

// The concept is a template, so an expression that doesn't compile makes it false instead of being
// an error. It must hold for a non-const progress too, because a misspelt member would also be
// refused for a const one and prove nothing.
#define ONLY_THE_OWNER_CAN(NAME, CHANGE)                                                                               \
    template <typename T>                                                                                              \
    concept NAME = requires(T & progress)                                                                              \
    {                                                                                                                  \
        progress.CHANGE;                                                                                               \
    };                                                                                                                 \
    static_assert(NAME<GameProgress> && !NAME<const GameProgress>)

ONLY_THE_OWNER_CAN(AddCards, CardsState->AddTowerCard({}));
ONLY_THE_OWNER_CAN(ChangeDecks, CardsState->TowerDeck.Clear());
ONLY_THE_OWNER_CAN(ReplaceParts, CardsState = New<CardsState>());
// With a Ref to the non-const part, a reader could change it later.
ONLY_THE_OWNER_CAN(KeepParts, CardsState.operator Ref<CardsState>());
ONLY_THE_OWNER_CAN(SetNames, ProfileState->Name = PlayerName());
ONLY_THE_OWNER_CAN(CompleteQuests, QuestsState->GetQuestStateBySlotId({})->CompleteLevel(0));
ONLY_THE_OWNER_CAN(EndBattles, BattlingState->BattleData = nullptr);
// Drawing moves the generator on, so it counts as a change.
ONLY_THE_OWNER_CAN(Draw, Random->NextInt());

// A copy of a const part need not be const, and would open a way to change the state behind it.
static_assert(!std::copy_constructible<Part<CardsState>> && !std::copy_constructible<InventoryState>);

// What a screen may keep.

template <typename T, typename Getter>
constexpr bool Gives = std::is_same_v<std::remove_cvref_t<std::invoke_result_t<Getter, const GameProgress&>>, T>;
// The lambda returns by value, just as an auto variable of a reader would hold the result. A const
// inside the Ref remains and is compared.
#define GIVES(T, GETTER) Gives<T, decltype([](const GameProgress& progress) { return progress.GETTER; })>

static_assert(GIVES(Ref<const CardInstance>, CardsState->OwnedCards[{}]));
static_assert(GIVES(Ref<const CardInstance>, CardsState->GetOwnedCardsById({})[0]));
static_assert(GIVES(Ref<const Mail>, InboxState->GetMails()[0]));
static_assert(GIVES(Ref<const QuestState>, QuestsState->GetActiveQuestStates()[0]));
static_assert(GIVES(Ref<const GameTimer>, ShopState->ActiveStarterOfferTimer()));
static_assert(GIVES(Ref<const OpponentData>, BattlingState->PvpOpponent));
static_assert(GIVES(Ref<BattleData>, BattlingState->BattleData), "The battle writes to it");
static_assert(std::convertible_to<const Part<CardsState>&, Ref<const CardsState>>);
