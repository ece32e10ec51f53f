#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"

namespace Engine {

class Image;

} // namespace Engine

namespace GameLogic {

class PlayerName;

} // namespace GameLogic

namespace QorCore {

class QorTextUI;
class TextKey;

} // namespace QorCore

namespace Client {

/// The faces of players, from "Configuration/ProfileClientConfiguration".
class ProfileClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(ProfileClientConfiguration, Engine::DataAsset);

public:
    Engine::Sprite* GetAvatar(const GameLogic::AvatarConfigId& avatar) const;
    /// Markup in a name does nothing.
    static QorCore::TextKey GetShownName(const GameLogic::PlayerName& name);
    void ShowPlayer(const GameLogic::AvatarConfigId& avatar, const GameLogic::PlayerName& name, Engine::Image& face,
        QorCore::QorTextUI& label) const;

private:
    /// By the avatars' ids.
    Support::IndexedDictionary<std::string, Engine::Handle<Engine::Sprite>> _avatars;
};

} // namespace Client
