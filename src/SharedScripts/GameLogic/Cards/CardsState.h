#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/ProgressPointer.h"

#include <functional>

namespace GameLogic {

/// The cards that the player owns, and the two decks made of them.
class CardsState {
public:
    using Deck = List<CardInstanceId>;
    using CardTable = IndexedDictionary<CardInstanceId, Ref<const CardInstance>>;
    using CardList = List<Ref<const CardInstance>>;
    using CardPredicate = std::function<bool(const Ref<const CardInstance>&)>;

    CardTable OwnedCards;
    Deck TowerDeck;
    Deck MonsterDeck;

    void Init(GameProgress& progress, bool firstTime);

    // The collection.

    const CardTable& OwnedTowers() const { return _ownedTowers; }
    const CardTable& OwnedMonsters() const { return _ownedMonsters; }
    /// The owned copies of a card, the oldest first.
    CardList GetOwnedCardsById(const CardConfigId& id, const CardPredicate& predicate = {}) const;
    int GetOwnedCopyCount(const CardConfigId& id) const;
    RarityType GetMaxOwnedRarity() const;
    int NumberOfUniqueCards() const { return NumberOfUniqueTowers() + NumberOfUniqueMonsters(); }
    int NumberOfUniqueTowers() const { return _ownedTowersByConfigId.Count(); }
    int NumberOfUniqueMonsters() const { return _ownedMonstersByConfigId.Count(); }

    bool CanAddCard(const CardConfigId& id) const;
    Ref<const CardInstance> AddCard(const CardConfigId& id, int level);
    Ref<const CardInstance> AddTowerCard(const TowerConfigId& id) { return AddCard(id, 1); }
    Ref<const CardInstance> AddMonsterCard(const MonsterConfigId& id) { return AddCard(id, 1); }
    void RemoveCard(CardInstanceId instanceId);

    // The decks.

    /// With fillEmptySlots, the oldest towers outside the deck follow, for the battle of the tutorial.
    List<CardDefinition> GetTowerDeckAsCardDefinitions(bool fillEmptySlots) const;
    List<CardDefinition> GetMonsterDeckAsCardDefinitions() const;
    bool TowerDeckFull() const { return TowerDeck.Count() >= CurrentTowerDeckSize(); }
    bool MonsterDeckFull() const { return MonsterDeck.Count() >= CurrentMonsterDeckSize(); }
    /// The deck size, or less when the player has fewer different towers.
    int CurrentTowerDeckSize() const;
    int CurrentMonsterDeckSize() const;
    bool IsCardInDeck(const CardInstance& card) const;

    OperationResult CanUpdateTowerDeck(const Deck& deck) const;
    OperationResult CanUpdateMonsterDeck(const Deck& deck) const;
    OperationResult CanUpdateDeck(const Deck& deck, int maxDeckSize, EntityType entityType, bool allowDuplicates) const;
    void UpdateTowerDeck(const Deck& deck);
    /// Throws unless the deck is complete.
    void UpdateMonsterDeck(const Deck& deck);
    /// Makes a deck of the given cards and creates those that the player does not have.
    void ForceTowerDeck(const List<CardDefinition>& definitions);

    // Levels.

    bool IsCardAtMaxLevel(const CardDefinition& definition, RarityType rarity) const;
    /// None for a card at the highest level.
    std::optional<Bag> GetLevelUpCost(CardInstanceId instanceId) const;
    std::optional<Bag> GetLevelUpCost(const CardInstance& card) const;
    OperationResult CanLevelUpCard(CardInstanceId instanceId) const;
    void LevelUpCard(CardInstanceId instanceId);

    // Checks before a fusion. A card is known by its instance id; its definition is looked up.

    OperationResult CanDestroyCard(const Ref<const CardInstance>& card) const;
    OperationResult CanDestroyCards(const CardList& cards) const;
    /// Whether enough different cards remain to fill the decks.
    OperationResult HasEnoughCardsAfterDestroying(const CardList& cards) const;

    static JsonInfo GetJsonInfo();

private:
    void AddStartingCards();
    void AddCardToOwnedCardsCache(const Ref<const CardInstance>& card);
    const CardList* FindCopies(const CardConfigId& id) const;
    List<CardDefinition> GetDeckAsCardDefinitions(const Deck& deck) const;

    ProgressPointer _progress;

    // Rebuilt by Init.
    CardTable _ownedTowers;
    CardTable _ownedMonsters;
    IndexedDictionary<TowerConfigId, CardList> _ownedTowersByConfigId;
    IndexedDictionary<MonsterConfigId, CardList> _ownedMonstersByConfigId;
};

} // namespace GameLogic
