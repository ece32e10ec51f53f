/*
 * Loads the look of each level theme from described fields and hands out its pictures and effect.
 * After loading, every record learns its theme from its key, which the messages about missing
 * graphics then name. A missing picture is replaced by an icon, while a missing effect stays null.
 */
#include "Configuration/LevelPreviewConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_RECORD(LevelThemeClientData)
{
    describe.Field("defaultGraphic", &LevelThemeClientData::_defaultGraphic)
        .Field("snakeGraphic", &LevelThemeClientData::_snakeGraphic)
        .Field("effect", &LevelThemeClientData::_effect)
        .Field("glow", &LevelThemeClientData::BackgroundGlowColor)
        .Field("background", &LevelThemeClientData::MinimapBackground)
        .Field("tile", &LevelThemeClientData::MinimapTile)
        .Field("path", &LevelThemeClientData::MinimapPath)
        .Field("dangerArea", &LevelThemeClientData::DangerArea);
}

DESCRIBE_CLASS(LevelPreviewConfiguration)
{
    describe.Field("themes", &LevelPreviewConfiguration::ThemesClientData);
}

void LevelPreviewConfiguration::OnRestored()
{
    // Theme is not a described field, so the dictionary key is its source.
    for (auto [theme, data] : ThemesClientData)
        data.Theme = theme;
}

Engine::Sprite* LevelThemeClientData::GetLevelEntryBackground(LevelType levelType) const
{
    const bool isSnake = levelType == LevelType::Snake;
    // Rejecting other types first lets the code below treat "not snake" as Default.
    if (!isSnake && levelType != LevelType::Default)
        throw GameLogicException("Unsupported level type " + ToText(levelType));
    if (const auto graphic = isSnake ? _snakeGraphic : _defaultGraphic)
        return graphic.Get();
    return IconsConfiguration::GetMissingGraphicsIcon(std::string("No ") + (isSnake ? "snake" : "default")
        + " graphic configured for " + ToText(Theme) + " level entry");
}

Engine::SceneObject* LevelThemeClientData::Effect() const
{
    // The warning does not stop the call, so callers must be ready for null.
    if (!_effect)
        QorLog::Warn("No effect configured for " + ToText(Theme));
    return _effect.Get();
}

} // namespace Client
