#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class LogicConfiguration;

/// What customer care wants to take from a player, split by whether the player has it.
class ResolvedEntitiesToRemove {
public:
    List<BagEntry> Missing;
    List<BagEntry> Available;
    List<std::string> CharactersToRemove;
    List<std::string> SupportCardsToRemove;

    int CalculateConvertedGems(const LogicConfiguration& config) const;
};

/// Corrections by customer care. None is defined yet, so each operation throws.
class CustomerCareLogic {
public:
    void Init(GameProgress& progress) { _progress = progress; }
    void RemoveEntities(const ResolvedEntitiesToRemove& resolved, const std::string& transactionId);

private:
    ProgressPointer _progress;
};

} // namespace GameLogic
