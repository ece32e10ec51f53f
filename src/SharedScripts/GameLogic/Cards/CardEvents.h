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

class TowerAddedEvent final : public CardAddedEvent {
public:
    using CardAddedEvent::CardAddedEvent;
    GameProgressEventType Type() const override { return GameProgressEventType::TowerAdded; }
};

class MonsterAddedEvent final : public CardAddedEvent {
public:
    using CardAddedEvent::CardAddedEvent;
    GameProgressEventType Type() const override { return GameProgressEventType::MonsterAdded; }
};

class CardRemovedEvent : public GameProgressEvent {
public:
    explicit CardRemovedEvent(const CardInstance& card) : CardId(card.Id), Definition(card.Definition) { }

    CardInstanceId CardId;
    CardDefinition Definition;
};

class TowerRemovedEvent final : public CardRemovedEvent {
public:
    using CardRemovedEvent::CardRemovedEvent;
    GameProgressEventType Type() const override { return GameProgressEventType::TowerRemoved; }
};

class MonsterRemovedEvent final : public CardRemovedEvent {
public:
    using CardRemovedEvent::CardRemovedEvent;
    GameProgressEventType Type() const override { return GameProgressEventType::MonsterRemoved; }
};

} // namespace GameLogic
