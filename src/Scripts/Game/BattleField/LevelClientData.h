#pragma once

#include "Engine/Core/Asset.h"
#include "Game/BattleField/MapTile.h"

namespace Client {

/// How the ground of one level differs from what its battlefield and theme give by themselves.
class LevelClientData final : public Engine::DataAsset {
    DESCRIBED_CLASS(LevelClientData, Engine::DataAsset);

public:
    /// The theme's layout of decorations.
    std::string DecorationTemplate = "Default";
    /// Its own tiles take the place of the battlefield's paths and danger areas.
    bool OverrideTiles = false;
    Support::List<MapTile> Tiles;
};

} // namespace Client
