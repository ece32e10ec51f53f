#pragma once

#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/ProgressPointer.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class Bag;
class BlockPlayerOperation;
class ProfileConfiguration;
class UnblockPlayerOperation;
class UpdateProfileAvatarOperation;
class UpdateProfileNameOperation;

class BlockedPlayerState {
public:
    BsonObjectId PlayerId;
    /// Seconds of server time.
    int64_t BlockTime = 0;

    static JsonInfo GetJsonInfo();
};

/// The player's public data, and the players whose messages are hidden.
class ProfileState {
public:
    /// The name of every new player.
    static constexpr const char* FirstName = "Guest";
    static constexpr const char* FirstAvatar = "avatar_rogue";

    PlayerName Name;
    AvatarConfigId AvatarId;
    /// How often the name was changed.
    int RenameCounter = 0;
    /// In the order in which they were blocked.
    IndexedDictionary<BsonObjectId, Ref<const BlockedPlayerState>> BlockedPlayers;

    void Init(GameProgress& progress, bool firstTime);

    /// The last price is valid for all later changes.
    const Bag& RenameCost() const;
    bool CanRename() const;
    void UpdateName(const UpdateProfileNameOperation& operation);
    void UpdateAvatar(const UpdateProfileAvatarOperation& operation);

    bool IsPlayerBlocked(const BsonObjectId& playerId) const { return BlockedPlayers.ContainsKey(playerId); }
    /// Seconds; 0 or less when the player can be unblocked.
    int GetPlayerUnblockCooldownTimeLeft(const BsonObjectId& playerId) const;
    bool CanUnblockPlayer(const BsonObjectId& playerId) const;
    /// One player more than configured can be blocked; the next one unblocks the first.
    void BlockPlayer(const BlockPlayerOperation& operation);
    void UnblockPlayer(const UnblockPlayerOperation& operation);

    static JsonInfo GetJsonInfo();

private:
    const ProfileConfiguration& Config() const;

    ProgressPointer _progress;
};

} // namespace GameLogic
