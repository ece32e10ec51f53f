#pragma once

#include "Engine/Core/Asset.h"
#include "Game/BattleField/MapTile.h"

namespace Client {

/// What a level changes about the ground of its battlefield and theme.
class LevelClientData final : public Engine::DataAsset {
    DESCRIBED_CLASS(LevelClientData, Engine::DataAsset);

public:
    /// The theme's layout of decorations.
    std::string DecorationTemplate = "Default";
    /// Whether Tiles replace the battlefield's paths and danger areas.
    bool OverrideTiles = false;
    Support::List<MapTile> Tiles;
};

} // namespace Client
