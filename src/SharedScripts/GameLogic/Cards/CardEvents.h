/*
 * Reports that a card was added or removed, with separate event types for towers and monsters. The
 * events copy the id and the definition, so they stay valid when the card is changed or gone.
 */
#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/GameProgressEvent.h"

namespace GameLogic {

class CardAddedEvent : public GameProgressEvent {
public:
    explicit CardAddedEvent(const CardInstance& card) : CardId(card.Id), Definition(card.Definition) { }

    CardInstanceId CardId;
    CardDefinition Definition;
};

using TowerAddedEvent = GameProgressEventOf<CardAddedEvent, GameProgressEventType::TowerAdded>;
using MonsterAddedEvent = GameProgressEventOf<CardAddedEvent, GameProgressEventType::MonsterAdded>;

class CardRemovedEvent : public GameProgressEvent {
public:
    // Reads the card, so the event must be created before the card is destroyed.
    explicit CardRemovedEvent(const CardInstance& card) : CardId(card.Id), Definition(card.Definition) { }

    CardInstanceId CardId;
    CardDefinition Definition;
};

using TowerRemovedEvent = GameProgressEventOf<CardRemovedEvent, GameProgressEventType::TowerRemoved>;
using MonsterRemovedEvent = GameProgressEventOf<CardRemovedEvent, GameProgressEventType::MonsterRemoved>;

} // namespace GameLogic
