/*
 * Fills a panel with an account's picture, name, currencies and main level. The account comes
 * either from local game progress or from a network message; the first is converted into the
 * second, so both are shown by the same code and can be compared field by field.
 */
#include "Game/Login/AccountInfo.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "Networking/Messages/AccountMessages.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(AccountInfo)
{
    describe.Field("picture", &AccountInfo::_profileImage)
        .Field("player", &AccountInfo::_playerName)
        .Field("gems", &AccountInfo::_gems)
        .Field("gold", &AccountInfo::_gold)
        .Field("fuseCoins", &AccountInfo::_fuseCoins)
        .Field("mainLevel", &AccountInfo::_mainLevel)
        .Inject("configurationManager", &AccountInfo::_configurationManager);
}

// Copies just the fields that the other overload shows. A field added to the panel has to be
// filled in here too, or the local account would show its default.
void AccountInfo::SetInfo(const GameProgress& progress)
{
    Networking::AccountOverview account;
    account.Name = progress.ProfileState->Name;
    account.AvatarId = progress.ProfileState->AvatarId;
    account.Gems = progress.Gems();
    account.Gold = progress.Gold();
    account.FuseCoins = progress.FuseCoins();
    account.MainLevelIndex = progress.MainLevelsState->CurrentLevelIndex();
    SetInfo(account);
}

void AccountInfo::SetInfo(const Networking::AccountOverview& account)
{
    EnsureInjection();
    _configurationManager->ProfileClientConfiguration().ShowPlayer(
        account.AvatarId, account.Name, *_profileImage, *_playerName);
    // Plain numbers, for their icons are beside them.
    _gems->SetNumber(account.Gems);
    _gold->SetNumber(account.Gold);
    _fuseCoins->SetNumber(account.FuseCoins);
    // When all levels are won, the index is beyond the last one.
    const int lastLevel = _configurationManager->LogicConfiguration()->Progression->MainLevels.Count();
    // The index counts from 0 and the shown level from 1. With 40 levels, index 0 shows 1 and
    // index 39 shows 40, and index 40, after the last win, still shows 40.
    _mainLevel->SetFormattedKey("dialog.account_switch.main_level", {std::min(account.MainLevelIndex + 1, lastLevel)});
}

} // namespace Client
