/*
 * Looks up an alliance's symbol and flag ids in the client configuration and puts the resulting
 * sprites on two images, which the class description binds as "symbol" and "flag".
 */
#include "AllianceBanner.h"

#include "Configuration/AllianceClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

DESCRIBE_CLASS(AllianceBanner)
{
    describe.Field("flag", &AllianceBanner::_flag).Field("symbol", &AllianceBanner::_symbol);
}

void AllianceBanner::Initialize(
    const AllianceClientConfiguration& configuration, const GameLogic::AllianceSummary& alliance)
{
    _symbol->SetSprite(configuration.GetAllianceSymbol(alliance.SymbolId));
    _flag->SetSprite(configuration.GetAllianceFlag(alliance.FlagId));
}

} // namespace Client
