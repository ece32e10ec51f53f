#include "GameLogic/Operations/OperationResponse.h"

#include "GameLogic/Pvp/OpponentData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& OperationResponse::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<OperationResponse>("OperationResponse")
              .TypeTag<&OperationResponse::Id>("id",
                  {{"AckResponse", AckResponse::GetJsonInfo}, {"ServerRandom", ServerRandom::GetJsonInfo},
                      {"OpponentDataResponse", OpponentDataResponse::GetJsonInfo}});
    return info;
}

const JsonInfo& AckResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<AckResponse, OperationResponse>("AckResponse");
    return info;
}

const JsonInfo& ServerRandom::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<ServerRandom, OperationResponse>("ServerRandom").Member("seed", &ServerRandom::Seed);
    return info;
}

const JsonInfo& OpponentDataResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<OpponentDataResponse, OperationResponse>("OpponentDataResponse")
                                     .Member("data", &OpponentDataResponse::Data, Optional)
                                     .Member("status", &OpponentDataResponse::Status);
    return info;
}

DeterministicRandom& ServerRandom::Random()
{
    if (!_random)
        _random = New<DeterministicRandom>(DeterministicRandom::WithSeed(Seed));
    return *_random;
}

} // namespace GameLogic
