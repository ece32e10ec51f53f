/*
 * Keeps the player's cards and the two decks, and checks changes before it makes them. OwnedCards
 * is the source. The private caches split it into towers and monsters and group copies by
 * configuration id, and AddCard and RemoveCard keep them in step with it. Decks hold instance ids
 * only, so a card must stay in OwnedCards as long as a deck names it. The Can methods report an
 * OperationResult, which the matching changes assert before they touch any state. Init must run
 * first, since the rest reaches the configuration, the loot chest and the event record through
 * _progress.
 */
#include "GameLogic/Cards/CardsState.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardEvents.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "Support/GLH.h"

namespace GameLogic {

void CardsState::Init(GameProgress& progress, bool firstTime)
{
    // Comes first because AddStartingCards reads the configuration through it.
    _progress = progress;
    _ownedTowers.Clear();
    _ownedMonsters.Clear();
    _ownedTowersByConfigId.Clear();
    _ownedMonstersByConfigId.Clear();
    if (firstTime) {
        // AddCard already puts each new card into the caches, so the loop below would add them a
        // second time.
        AddStartingCards();
        return;
    }
    for (const Ref<const CardInstance>& card : OwnedCards.Values())
        AddCardToOwnedCardsCache(card);
}

void CardsState::AddStartingCards()
{
    for (const CardConfigId& id : _progress->GetConfig()->Progression->StartingCards) {
        // All starting cards go into the tower deck, and the loot chest, which counts monsters, is not initialised yet.
        GLH::AssertWithContext(bool(id.AsTowerConfigId()), id);
        TowerDeck.Add(AddCard(id, 1)->Id);
    }
}

// The collection.

/// Groups the copies of a card. A card without copies has no entry.
template <typename Id, typename Copies>
static void AddCopy(Copies& copiesById, const Id& id, const Ref<const CardInstance>& card)
{
    if (!copiesById.ContainsKey(id))
        copiesById.Add(id, {});
    copiesById[id].Add(card);
}

// Drops the entry together with its last copy, because NumberOfUniqueTowers and
// NumberOfUniqueMonsters simply count the entries.
template <typename Id, typename Copies>
static void RemoveCopy(Copies& copiesById, const Id& id, const Ref<const CardInstance>& card)
{
    auto& copies = copiesById[id];
    copies.Remove(card);
    if (copies.IsEmpty())
        copiesById.Remove(id);
}

// Files a card twice, by instance id and by configuration id. A card that is neither monster nor
// tower stays in OwnedCards alone.
void CardsState::AddCardToOwnedCardsCache(const Ref<const CardInstance>& card)
{
    const CardConfigId& id = card->Definition.ConfigId;
    if (id.AsMonsterConfigId()) {
        _ownedMonsters.Add(card->Id, card);
        AddCopy(_ownedMonstersByConfigId, id.AsMonsterConfigId(), card);
    } else if (id.AsTowerConfigId()) {
        _ownedTowers.Add(card->Id, card);
        AddCopy(_ownedTowersByConfigId, id.AsTowerConfigId(), card);
    }
}

CardsState::CardList CardsState::GetOwnedCardsById(const CardConfigId& id, const CardPredicate& predicate) const
{
    // Null means that there are no copies, which becomes an empty list. Without a predicate all
    // copies are returned.
    const CardList* const copies = FindCopies(id);
    if (!copies || !predicate)
        return copies ? *copies : CardList();
    return GLH::Where(*copies, predicate);
}

// The result points into a cache, and RemoveCard can drop the entry behind it, so do not keep it
// across changes.
const CardsState::CardList* CardsState::FindCopies(const CardConfigId& id) const
{
    if (id.AsMonsterConfigId())
        return _ownedMonstersByConfigId.TryGetValue(id.AsMonsterConfigId());
    return id.AsTowerConfigId() ? _ownedTowersByConfigId.TryGetValue(id.AsTowerConfigId()) : nullptr;
}

int CardsState::GetOwnedCopyCount(const CardConfigId& id) const
{
    const CardList* const copies = FindCopies(id);
    return copies ? copies->Count() : 0;
}

// Goes over configuration ids rather than instances, so further copies of a card cost nothing. An
// empty collection gives Common.
RarityType CardsState::GetMaxOwnedRarity() const
{
    const BattleConfiguration& battle = *_progress->GetConfig()->Battle;
    RarityType highest = RarityType::Common;
    for (const TowerConfigId& id : _ownedTowersByConfigId.Keys())
        highest = std::max(highest, battle.GetCardRarity(id));
    for (const MonsterConfigId& id : _ownedMonstersByConfigId.Keys())
        highest = std::max(highest, battle.GetCardRarity(id));
    return highest;
}

// A monster must be ownable at the progress's time, while a tower id is enough by itself. Other
// kinds of card are refused.
bool CardsState::CanAddCard(const CardConfigId& id) const
{
    if (id.AsMonsterConfigId())
        return _progress->GetConfig()->Battle->GetOwnableMonsters(_progress->Time)->ContainsKey(id.AsMonsterConfigId());
    return bool(id.AsTowerConfigId());
}

Ref<const CardInstance> CardsState::AddCard(const CardConfigId& id, int level)
{
    GLH::Assert(CanAddCard(id));
    const CardInstanceId instanceId(_progress->GenerateUniqueId());
    const Ref<const CardInstance> card = New<CardInstance>(instanceId, CardDefinition(id, level));
    // The card enters the table and the caches before the loot chest and the event are handled, so
    // that code called from there finds it already owned.
    OwnedCards.Add(card->Id, card);
    AddCardToOwnedCardsCache(card);
    if (id.AsMonsterConfigId()) {
        _progress->MonsterLootChestState->UpdateMonsterPower();
        _progress->RecordChange(New<MonsterAddedEvent>(*card));
    } else {
        // CanAddCard lets only monsters and towers through, so this is a tower.
        _progress->RecordChange(New<TowerAddedEvent>(*card));
    }
    return card;
}

void CardsState::RemoveCard(CardInstanceId instanceId)
{
    // Decks refer to cards by instance id, and GetDeckAsCardDefinitions resolves each of them in
    // OwnedCards. Removing a card that is still in a deck would leave an id without a card.
    GLH::AssertNotExists(instanceId, TowerDeck);
    GLH::AssertNotExists(instanceId, MonsterDeck);
    GLH::AssertExists(instanceId, OwnedCards);
    // This reference keeps the card alive: id points into it, and the event still reads it after
    // the tables have let it go.
    const Ref<const CardInstance> card = OwnedCards[instanceId];
    const CardConfigId& id = card->Definition.ConfigId;
    OwnedCards.Remove(instanceId);
    if (id.AsMonsterConfigId()) {
        _ownedMonsters.Remove(instanceId);
        RemoveCopy(_ownedMonstersByConfigId, id.AsMonsterConfigId(), card);
        _progress->MonsterLootChestState->UpdateMonsterPower();
        _progress->RecordChange(New<MonsterRemovedEvent>(*card));
    } else if (id.AsTowerConfigId()) {
        _ownedTowers.Remove(instanceId);
        RemoveCopy(_ownedTowersByConfigId, id.AsTowerConfigId(), card);
        _progress->RecordChange(New<TowerRemovedEvent>(*card));
    }
}

// The decks.

List<CardDefinition> CardsState::GetDeckAsCardDefinitions(const Deck& deck) const
{
    List<CardDefinition> definitions;
    for (const CardInstanceId& id : deck)
        definitions.Add(GLH::Resolve(id, OwnedCards)->Definition);
    return definitions;
}

List<CardDefinition> CardsState::GetTowerDeckAsCardDefinitions(bool fillEmptySlots) const
{
    if (!fillEmptySlots)
        return GetDeckAsCardDefinitions(TowerDeck);
    // Works on a copy, so the player's own deck stays as it is.
    Deck deck = TowerDeck;
    for (const Ref<const CardInstance>& tower : GLH::ToOrderedList(_ownedTowers.Values())) {
        if (deck.Contains(tower->Id))
            continue;
        // With a TowerDeckSize of 5 and 3 cards in the deck, the loop stops after adding 2 towers.
        // It ends earlier when the player has no others.
        deck.Add(tower->Id);
        // A deck that is full already gets all towers. The server relies on it.
        if (deck.Count() == _progress->GetConfig()->Battle->TowerDeckSize)
            break;
    }
    return GetDeckAsCardDefinitions(deck);
}

List<CardDefinition> CardsState::GetMonsterDeckAsCardDefinitions() const
{
    return GetDeckAsCardDefinitions(MonsterDeck);
}

int CardsState::CurrentTowerDeckSize() const
{
    // UpdateTowerDeck refuses duplicates, so a player with 3 different towers can fill only 3 of 5
    // slots, however many copies there are.
    return std::min(_progress->GetConfig()->Battle->TowerDeckSize, NumberOfUniqueTowers());
}

int CardsState::CurrentMonsterDeckSize() const
{
    return _progress->GetConfig()->Battle->MonsterDeckSize;
}

bool CardsState::IsCardInDeck(const CardInstance& card) const
{
    const CardConfigId& id = card.Definition.ConfigId;
    if (id.AsSpellConfigId())
        throw GameLogicException("Checking for spell cards in deck not yet implemented!");
    // Whatever is not a monster is looked up in the tower deck, which is why spells have to be
    // turned away above.
    return (id.AsMonsterConfigId() ? MonsterDeck : TowerDeck).Contains(card.Id);
}

OperationResult CardsState::CanUpdateTowerDeck(const Deck& deck) const
{
    return CanUpdateDeck(deck, _progress->GetConfig()->Battle->TowerDeckSize, EntityType::Tower, false);
}

OperationResult CardsState::CanUpdateMonsterDeck(const Deck& deck) const
{
    return CanUpdateDeck(deck, _progress->GetConfig()->Battle->MonsterDeckSize, EntityType::Monster, false);
}

// The first check that fails decides the result. An id that the player does not own is a broken
// precondition and trips the assertion instead of giving a result.
OperationResult CardsState::CanUpdateDeck(
    const Deck& deck, int maxDeckSize, EntityType entityType, bool allowDuplicates) const
{
    if (deck.IsEmpty())
        return OperationResult::DeckIsEmpty;
    if (deck.Count() > maxDeckSize)
        return OperationResult::DeckSizeExceeded;
    IndexedSet<CardConfigId> cards;
    for (const CardInstanceId& id : deck) {
        GLH::AssertExists(id, OwnedCards);
        const CardDefinition& definition = OwnedCards[id]->Definition;
        if (definition.GetEntityType() != entityType)
            return OperationResult::WrongCardType;
        // Collects configuration ids, so two copies of one card count as duplicates even at
        // different levels: 3 instances of 2 cards give a set of 2 against a deck of 3.
        cards.Add(definition.ConfigId);
    }
    if (!allowDuplicates && cards.Count() != deck.Count())
        return OperationResult::DuplicateCardInDeck;
    return OperationResult::Ok;
}

void CardsState::UpdateTowerDeck(const Deck& deck)
{
    GLH::AssertEqual(CanUpdateTowerDeck(deck), OperationResult::Ok);
    TowerDeck = deck;
    _progress->RecordChange(New<DeckUpdatedEvent>(CardType::Tower));
}

void CardsState::UpdateMonsterDeck(const Deck& deck)
{
    GLH::AssertEqual(CanUpdateMonsterDeck(deck), OperationResult::Ok);
    // The check above only limits the size from above, so a deck that is too small has to be
    // caught here.
    GLH::AssertEqual(deck.Count(), CurrentMonsterDeckSize());
    MonsterDeck = deck;
    _progress->RecordChange(New<DeckUpdatedEvent>(CardType::Monster));
}

void CardsState::ForceTowerDeck(const List<CardDefinition>& definitions)
{
    Deck deck;
    for (const CardDefinition& definition : definitions) {
        // The whole definition must match, so an owned copy at another level does not count and a
        // new card is made. A definition listed twice finds the same instance again, so the check
        // below has to allow duplicates.
        Ref<const CardInstance> card = GLH::DeterministicFirst(
            OwnedCards.Values(), [&](const Ref<const CardInstance>& owned) { return owned->Definition == definition; });
        if (!card)
            card = AddCard(definition.ConfigId, definition.Level);
        deck.Add(card->Id);
    }
    const int maxDeckSize = _progress->GetConfig()->Battle->TowerDeckSize;
    GLH::AssertEqual(CanUpdateDeck(deck, maxDeckSize, EntityType::Tower, true), OperationResult::Ok);
    TowerDeck = std::move(deck);
}

// Levels.

bool CardsState::IsCardAtMaxLevel(const CardDefinition& definition, RarityType rarity) const
{
    // A card can be above the maximum when the configuration has lowered it.
    return definition.Level >= _progress->GetConfig()->Progression->CardLevelUp->GetMaxLevel(rarity);
}

std::optional<Bag> CardsState::GetLevelUpCost(CardInstanceId instanceId) const
{
    return GetLevelUpCost(*GLH::Resolve(instanceId, OwnedCards));
}

std::optional<Bag> CardsState::GetLevelUpCost(const CardInstance& card) const
{
    const LogicConfiguration& config = *_progress->GetConfig();
    const CardDefinition& definition = card.Definition;
    const RarityType rarity = definition.GetRarity(config);
    // Has to come before the lookup, since the highest level has no further step. With 4 costs the
    // maximum is 5, and level 5 would read index 4.
    if (IsCardAtMaxLevel(definition, rarity))
        return std::nullopt;
    const LevelUpCostConfiguration& step = *config.Progression->CardLevelUp->GetLevelUpCost(rarity, definition.Level);
    Bag cost(CurrencyType::Gold, step.GoldCost);
    for (int i = 0; i < step.EmblemCost.Count(); ++i) {
        // The index is the emblem's rarity, and the element comes from the card's damage type.
        // Costs of 10, 0 and 5 ask for Common and Rare emblems and leave out Uncommon.
        if (step.EmblemCost[i] <= 0)
            continue;
        const auto& emblem
            = config.Inventory->GetEmblemByRarityAndElement(RarityType(i), definition.GetDamageType(config));
        cost.Add(ItemConfigId(emblem->Id), step.EmblemCost[i]);
    }
    return cost;
}

OperationResult CardsState::CanLevelUpCard(CardInstanceId instanceId) const
{
    // Tested first because GetLevelUpCost resolves the id among the owned cards.
    if (!OwnedCards.ContainsKey(instanceId))
        return OperationResult::CardNotExist;
    const std::optional<Bag> cost = GetLevelUpCost(instanceId);
    return cost ? _progress->CanRemoveBag(*cost) : OperationResult::MaximumLevelReached;
}

void CardsState::LevelUpCard(CardInstanceId instanceId)
{
    GLH::AssertEqual(CanLevelUpCard(instanceId), OperationResult::Ok);
    // CanLevelUpCard does not cover this condition, so callers have to check it as well.
    GLH::Assert(_progress->UpgradingUnlocked());
    // Payment comes before the level changes, because the price is worked out from the card's
    // present level. One step later it would be the price of the next one.
    _progress->RemoveBag(*GetLevelUpCost(instanceId));
    // The only place that changes an owned card.
    CardDefinition& definition = const_cast<CardInstance&>(*OwnedCards[instanceId]).Definition;
    // Only the level changes. The configuration id stays, so the cached groups remain correct.
    ++definition.Level;
    _progress->RecordChange(New<CardLevelUpEvent>(instanceId));
    if (definition.ConfigId.AsMonsterConfigId())
        _progress->MonsterLootChestState->UpdateMonsterPower();
}

// Checks before a fusion.

OperationResult CardsState::CanDestroyCard(const Ref<const CardInstance>& card) const
{
    if (!card)
        return OperationResult::CardNotExist;
    const Ref<const CardInstance>* const owned = OwnedCards.TryGetValue(card->Id);
    if (!owned)
        return OperationResult::CardNotOwnedSelected;
    // Tests the owned instance, not the one passed in. IsCardInDeck throws for a spell card.
    return IsCardInDeck(**owned) ? OperationResult::DeckCardSelected : OperationResult::Ok;
}

OperationResult CardsState::CanDestroyCards(const CardList& cards) const
{
    GLH::Assert(!cards.IsEmpty());
    // Stops at the first card that cannot go. Null cards are caught here, before
    // HasEnoughCardsAfterDestroying reads their ids.
    for (const Ref<const CardInstance>& card : cards) {
        const OperationResult result = CanDestroyCard(card);
        if (result != OperationResult::Ok)
            return result;
    }
    return HasEnoughCardsAfterDestroying(cards);
}

OperationResult CardsState::HasEnoughCardsAfterDestroying(const CardList& cards) const
{
    IndexedDictionary<CardConfigId, int> selectedCopies;
    for (const Ref<const CardInstance>& card : cards) {
        const Ref<const CardInstance>* const owned = OwnedCards.TryGetValue(card->Id);
        // Counts the selected copies of each card; cards that are not owned are left out.
        if (owned)
            selectedCopies.Set(
                (*owned)->Definition.ConfigId, GLH::Lookup((*owned)->Definition.ConfigId, selectedCopies) + 1);
    }
    int exhaustedTowers = 0;
    int exhaustedMonsters = 0;
    for (const auto& [id, count] : selectedCopies) {
        // Selecting 2 of 2 copies uses a card up, while 2 of 3 leaves the number of different
        // cards unchanged.
        if (count >= GetOwnedCopyCount(id))
            ++(id.AsTowerConfigId() ? exhaustedTowers : exhaustedMonsters);
    }
    const BattleConfiguration& battle = *_progress->GetConfig()->Battle;
    // With 6 different towers and a TowerDeckSize of 5, using up one leaves 5 and passes, and
    // using up two leaves 4 and is refused. When no card is used up the test is skipped, so even a
    // small collection can give away spare copies.
    if (exhaustedTowers > 0 && NumberOfUniqueTowers() - exhaustedTowers < battle.TowerDeckSize)
        return OperationResult::NotEnoughCardsInCollection;
    if (exhaustedMonsters > 0 && NumberOfUniqueMonsters() - exhaustedMonsters < battle.MonsterDeckSize)
        return OperationResult::NotEnoughCardsInCollection;
    return OperationResult::Ok;
}

// The caches are not part of the JSON, so Init has to run after reading before they can be used.
JsonInfo CardsState::GetJsonInfo()
{
    return Describe<CardsState>("CardsState")
        .Member("ownedCards", &CardsState::OwnedCards, MappedBy("id"))
        .Member("towerDeck", &CardsState::TowerDeck)
        .Member("monsterDeck", &CardsState::MonsterDeck);
}

} // namespace GameLogic
