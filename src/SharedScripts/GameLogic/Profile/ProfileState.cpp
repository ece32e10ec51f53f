/*
 * Keeps the player's name, avatar and list of blocked players, and applies the operations that
 * change them. Init must run first, since prices, limits and the current time all come through the
 * pointer to the progress. The Can methods test a change without making it, and the methods that
 * make it assert the same conditions.
 */
#include "GameLogic/Profile/ProfileState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "Support/GLH.h"
#include "Support/LanguageHelper.h"

#include <algorithm>

namespace GameLogic {

JsonInfo BlockedPlayerState::GetJsonInfo()
{
    return Describe<BlockedPlayerState>("BlockedPlayerState")
        .Member("playerId", &BlockedPlayerState::PlayerId)
        .Member("blockTime", &BlockedPlayerState::BlockTime);
}

JsonInfo ProfileState::GetJsonInfo()
{
    return Describe<ProfileState>("ProfileState")
        .Member("name", &ProfileState::Name)
        .Member("avatarId", &ProfileState::AvatarId)
        .Member("renameCounter", &ProfileState::RenameCounter)
        .Member("blockedPlayers", &ProfileState::BlockedPlayers, MappedBy("playerId"));
}

void ProfileState::Init(GameProgress& progress, bool firstTime)
{
    // Needed for loaded states as well: the pointer is not part of the JSON. It stores an address,
    // so the progress must outlive its use here.
    _progress = progress;
    if (!firstTime)
        return;
    Name = PlayerName(FirstName);
    AvatarId = AvatarConfigId(FirstAvatar);
    RenameCounter = 0;
    BlockedPlayers.Clear();
}

const ProfileConfiguration& ProfileState::Config() const
{
    return *_progress->GetConfig()->Profile;
}

const Bag& ProfileState::RenameCost() const
{
    const List<Bag>& costs = Config().RenameCosts;
    // With three prices, counter 0 gives the first, and counter 5 gives min(5, 2) = 2, the third.
    // The list needs at least one price, otherwise the index would be -1.
    return costs[std::min(RenameCounter, costs.Count() - 1)];
}

bool ProfileState::CanRename() const
{
    return _progress->CanRemoveBag(RenameCost()) == OperationResult::Ok;
}

void ProfileState::UpdateName(const UpdateProfileNameOperation& operation)
{
    GLH::Assert(CanRename());
    Name = PlayerName(LanguageHelper::CleanUpInput(operation.Name.Unwrap(), true));
    // Pays before the counter goes up, because RenameCost depends on it; the other order would
    // charge the next price.
    _progress->RemoveBag(RenameCost());
    ++RenameCounter;
}

void ProfileState::UpdateAvatar(const UpdateProfileAvatarOperation& operation)
{
    // Stores the id of the configured avatar that was found, not the id from the operation.
    AvatarId = GLH::Resolve(operation.AvatarId, Config().Avatars)->Id;
}

int ProfileState::GetPlayerUnblockCooldownTimeLeft(const BsonObjectId& playerId) const
{
    // Looks the player up in the list, so call it just for blocked players.
    const int64_t blockTime = GLH::Resolve(playerId, BlockedPlayers)->BlockTime;
    // With a cooldown of 3600, a block at 1000 and the time 1600, 3000 seconds are left. At 4600
    // the result is 0.
    return int(Config().UnblockPlayerCooldown + blockTime - _progress->Time);
}

bool ProfileState::CanUnblockPlayer(const BsonObjectId& playerId) const
{
    // The order matters: the cooldown can be asked for only once the player is known to be in the
    // list.
    return IsPlayerBlocked(playerId) && GetPlayerUnblockCooldownTimeLeft(playerId) <= 0;
}

void ProfileState::BlockPlayer(const BlockPlayerOperation& operation)
{
    GLH::Assert(!IsPlayerBlocked(operation.PlayerId));
    const Ref<BlockedPlayerState> player = New<BlockedPlayerState>();
    player->PlayerId = operation.PlayerId;
    player->BlockTime = _progress->Time;
    BlockedPlayers.Add(player->PlayerId, player);
    // With a maximum of 2, the fourth entry gives 4 - 1 > 2 and the oldest goes, which leaves
    // three. Its cooldown is not checked. Index 0 is the oldest because new entries are added at
    // the end.
    if (BlockedPlayers.Count() - 1 > Config().MaxBlockedPlayers)
        BlockedPlayers.RemoveAt(0);
}

void ProfileState::UnblockPlayer(const UnblockPlayerOperation& operation)
{
    GLH::Assert(CanUnblockPlayer(operation.PlayerId));
    BlockedPlayers.Remove(operation.PlayerId);
}

} // namespace GameLogic
