/*
 * Models what a player can do in a battle as small data classes under one abstract base. Each
 * subclass holds the data of its action and returns a fixed type, which the JSON description uses
 * as a tag to tell the subclasses apart. The tick in the base places the action in time.
 */
#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/FixVector2.h"

namespace GameLogic {

// Each value belongs to one subclass below. Changing the numbers of existing values changes the
// meaning of actions that were already stored.
DEFINE_ENUM(PlayerActionType, PlaceTower, UseSpell, Flee, DiscardHand);

DEFINE_ENUM(PlayerActionResult, Success, EnergyNotFull, TickMismatch, MaxMergeRankReached);

/// An action of the player in a battle. With the battle data, the list of actions replays the battle.
class PlayerAction {
public:
    virtual ~PlayerAction() = default;
    virtual PlayerActionType ActionType() const = 0;

    /// The tick at which it was performed.
    int Tick = 0;

    static JsonInfo GetJsonInfo();
};

class PlaceTowerAction final : public PlayerAction {
public:
    // Must be declared, because the other constructor suppresses the implicit default one.
    PlaceTowerAction() = default;
    PlaceTowerAction(int slotIndex, CardDefinition definition) : SlotIndex(slotIndex), Definition(std::move(definition))
    {
    }

    int SlotIndex = 0;
    CardDefinition Definition;

    PlayerActionType ActionType() const override { return PlayerActionType::PlaceTower; }

    static JsonInfo GetJsonInfo();
};

class UseSpellAction final : public PlayerAction {
public:
    UseSpellAction() = default;
    UseSpellAction(SpellConfigId spellId, FixVector2 position) : SpellId(std::move(spellId)), Position(position) { }

    SpellConfigId SpellId;
    FixVector2 Position;

    PlayerActionType ActionType() const override { return PlayerActionType::UseSpell; }

    static JsonInfo GetJsonInfo();
};

class FleeAction final : public PlayerAction {
public:
    PlayerActionType ActionType() const override { return PlayerActionType::Flee; }

    static JsonInfo GetJsonInfo();
};

class DiscardHandAction final : public PlayerAction {
public:
    PlayerActionType ActionType() const override { return PlayerActionType::DiscardHand; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
