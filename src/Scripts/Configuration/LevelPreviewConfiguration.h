#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// How a level of one theme presents itself before its battle.
class LevelThemeClientData {
    DESCRIBED_RECORD(LevelThemeClientData);

    GameLogic::LevelTheme Theme {};
    Engine::Color BackgroundGlowColor;
    // The colours of the small map.
    Engine::Color MinimapBackground;
    Engine::Color MinimapTile;
    Engine::Color MinimapPath;
    Engine::Color DangerArea;

    Engine::Sprite* GetLevelEntryBackground(GameLogic::LevelType levelType) const;
    /// What is in the air around the level. None with a warning when the theme has nothing.
    Engine::SceneObject* Effect() const;

private:
    Engine::Handle<Engine::Sprite> _defaultGraphic;
    Engine::Handle<Engine::Sprite> _snakeGraphic;
    Engine::Handle<Engine::SceneObject> _effect;
};

/// How levels present themselves, from "Configuration/LevelPreviewConfiguration".
class LevelPreviewConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(LevelPreviewConfiguration, Engine::DataAsset);

public:
    Support::IndexedDictionary<GameLogic::LevelTheme, LevelThemeClientData> ThemesClientData;

protected:
    void OnRestored() override;
};

} // namespace Client
