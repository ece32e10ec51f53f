/*
 * Describes the JSON forms of the server's answers, whose id tag tells their class, and creates
 * the random generator from a received seed.
 */
#include "GameLogic/Operations/OperationResponse.h"

#include "GameLogic/Pvp/OpponentData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo OperationResponse::GetJsonInfo()
{
    return Describe<OperationResponse>("OperationResponse")
        .TypeTag<&OperationResponse::Id, AckResponse, ServerRandom, OpponentDataResponse>("id");
}

JsonInfo AckResponse::GetJsonInfo()
{
    return Describe<AckResponse, OperationResponse>("AckResponse");
}

JsonInfo ServerRandom::GetJsonInfo()
{
    return Describe<ServerRandom, OperationResponse>("ServerRandom").Member("seed", &ServerRandom::Seed);
}

JsonInfo OpponentDataResponse::GetJsonInfo()
{
    return Describe<OpponentDataResponse, OperationResponse>("OpponentDataResponse")
        .Member("data", &OpponentDataResponse::Data, Optional)
        .Member("status", &OpponentDataResponse::Status);
}

DeterministicRandom& ServerRandom::Random()
{
    // Created on first use, when the seed is known, and then kept so that draws continue one
    // sequence. A later change of Seed has no effect on it.
    if (!_random)
        _random = New<DeterministicRandom>(DeterministicRandom::WithSeed(Seed));
    return *_random;
}

} // namespace GameLogic
