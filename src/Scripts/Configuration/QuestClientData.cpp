/*
 * Describes the stored look of a quest and gives out its two pictures. Each getter falls back to
 * the missing-graphics icon when its handle is empty.
 */
#include "Configuration/QuestClientData.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(QuestClientData)
{
    describe.Field("previewPosition", &QuestClientData::PreviewPosition)
        .Field("smallImage", &QuestClientData::_smallImage)
        .Field("panelGraphic", &QuestClientData::_panelGraphic)
        .Field("contentBackground", &QuestClientData::ContentBackgroundColor)
        .Field("background", &QuestClientData::BackgroundColor)
        .Field("checkerboard", &QuestClientData::CheckerboardColor)
        .Field("titleBanner", &QuestClientData::TitleBannerColor);
}

Engine::Sprite* QuestClientData::SmallImage() const
{
    // The message carries the quest's name, so that the incomplete asset can be found.
    return _smallImage ? _smallImage.Get()
                       : IconsConfiguration::GetMissingGraphicsIcon("No small image set for quest " + Name());
}

Engine::Sprite* QuestClientData::PanelGraphic() const
{
    return _panelGraphic ? _panelGraphic.Get()
                         : IconsConfiguration::GetMissingGraphicsIcon("No panel graphic set for quest " + Name());
}

void QuestClientData::UseStandIns(const BattleClientConfiguration&)
{
    // Filling both handles keeps the getters from taking their fallback with its message. The
    // colours and the preview position keep their values, and the configuration is not needed.
    _smallImage = _panelGraphic = IconsConfiguration::GetIcon(IconType::MissingGraphics);
}

} // namespace Client
