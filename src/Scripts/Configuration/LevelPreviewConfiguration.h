#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The preview of the levels of one theme.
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
    /// The particles around the level. None, with a warning, when the theme has no effect.
    Engine::SceneObject* Effect() const;

private:
    Engine::Handle<Engine::Sprite> _defaultGraphic;
    Engine::Handle<Engine::Sprite> _snakeGraphic;
    Engine::Handle<Engine::SceneObject> _effect;
};

/// The previews of levels, from "Configuration/LevelPreviewConfiguration".
class LevelPreviewConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(LevelPreviewConfiguration, Engine::DataAsset);

public:
    Support::IndexedDictionary<GameLogic::LevelTheme, LevelThemeClientData> ThemesClientData;

protected:
    void OnRestored() override;
};

} // namespace Client
