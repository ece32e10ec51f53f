/*
 * Defines the gem conversion and the removal of entities, which both ignore their arguments and
 * throw NotImplementedException without touching any state.
 */
#include "GameLogic/CustomerCareLogic.h"

namespace GameLogic {

int ResolvedEntitiesToRemove::CalculateConvertedGems(const LogicConfiguration&) const
{
    throw NotImplementedException("The method or operation is not implemented.");
}

void CustomerCareLogic::RemoveEntities(const ResolvedEntitiesToRemove&, const std::string&)
{
    throw NotImplementedException("The method or operation is not implemented.");
}

} // namespace GameLogic
