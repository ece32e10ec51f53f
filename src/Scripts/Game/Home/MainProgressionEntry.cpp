/*
 * Shows one entry of the main road as a level or as a chest by switching between two containers.
 * InitAsLevel also takes background, glow and effect from the level's theme, and can be called
 * again for another level on the same object.
 */
#include "MainProgressionEntry.h"

#include "Configuration/LevelPreviewConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Game/BattleInformation/LevelTypeTag.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MainProgressionEntry)
{
    describe.Field("number", &MainProgressionEntry::_levelNumber)
        .Field("light", &MainProgressionEntry::_backgroundLight)
        .Field("background", &MainProgressionEntry::_background)
        .Field("effects", &MainProgressionEntry::_effectParent)
        .Field("chest", &MainProgressionEntry::_chestContainer)
        .Field("level", &MainProgressionEntry::_levelContainer)
        .Field("chestButton", &MainProgressionEntry::_chestButton)
        .Field("tag", &MainProgressionEntry::_levelTypeTag)
        .Field("endOfRoad", &MainProgressionEntry::_endOfRoad);
}

void MainProgressionEntry::InitAsLevel(
    const LevelPreviewConfiguration& previews, const LevelConfiguration& level, int levelNumber)
{
    _chestContainer->SetActive(false);
    _levelContainer->SetActive(true);
    // Together with the next line, undoes an earlier ShowEndOfRoad.
    _levelNumber->Object().Parent()->SetActive(true);
    _endOfRoad->SetActive(false);
    _levelNumber->SetKey({"battle.level.number", levelNumber});
    _levelTypeTag->Setup(level);

    const LevelThemeClientData& theme = GLH::Resolve(level.Theme, previews.ThemesClientData);
    _background->SetSprite(theme.GetLevelEntryBackground(level.Type));
    // The theme gives the glow its color, while the opacity stays as it was.
    _backgroundLight->SetColor(theme.BackgroundGlowColor.WithAlpha(_backgroundLight->GetColor().A));
    Engine::SceneObject* const effect = theme.Effect();
    // The running copy is kept while the theme's effect stays the same, so a refresh doesn't
    // restart it. A theme without an effect removes the old copy and leaves a null template, so a
    // second such theme returns here.
    if (effect == _effectTemplate)
        return;
    Engine::Destroy(_effect.Get());
    _effect = effect ? &Copy(*effect, _effectParent.Get()) : nullptr;
    _effectTemplate = effect;
}

void MainProgressionEntry::ShowEndOfRoad()
{
    _levelNumber->Object().Parent()->SetActive(false);
    _endOfRoad->SetActive(true);
    _levelTypeTag->Object().SetActive(false);
}

void MainProgressionEntry::InitAsChest(std::function<void()> onClick)
{
    _chestContainer->SetActive(true);
    _levelContainer->SetActive(false);
    _chestButton->OnClick = std::move(onClick);
}

} // namespace Client
