#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The faces of players, from "Configuration/ProfileClientConfiguration".
class ProfileClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(ProfileClientConfiguration, Engine::DataAsset);

public:
    Engine::Sprite* GetAvatar(const GameLogic::AvatarConfigId& avatar) const;

private:
    /// By the avatars' ids.
    Support::IndexedDictionary<std::string, Engine::Handle<Engine::Sprite>> _avatars;
};

} // namespace Client
