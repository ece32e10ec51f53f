/*
 * Declares the requests to change the name or avatar and to block or unblock a player;
 * ProfileState checks and applies them.
 */
#pragma once

#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Profile/PlayerData.h"

namespace GameLogic {

class UpdateProfileNameOperation final : public Operation {
public:
    // The raw input. ProfileState stores a cleaned copy, so the two can differ.
    PlayerName Name;
    /// The language of the player's device, for the server.
    std::string LanguageCode;

    OperationType GetOperationType() const override { return OperationType::UpdateProfileName; }
    static JsonInfo GetJsonInfo();
};

class UpdateProfileAvatarOperation final : public Operation {
public:
    // Must be one of the configured avatars, where ProfileState looks it up.
    AvatarConfigId AvatarId;

    OperationType GetOperationType() const override { return OperationType::UpdateProfileAvatar; }
    static JsonInfo GetJsonInfo();
};

class BlockPlayerOperation final : public Operation {
public:
    // Must not be blocked already.
    BsonObjectId PlayerId;

    OperationType GetOperationType() const override { return OperationType::BlockPlayer; }
    static JsonInfo GetJsonInfo();
};

class UnblockPlayerOperation final : public Operation {
public:
    // Must be blocked, with the cooldown over.
    BsonObjectId PlayerId;

    OperationType GetOperationType() const override { return OperationType::UnblockPlayer; }
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
