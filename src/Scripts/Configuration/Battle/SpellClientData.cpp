/*
 * Binds a spell record's fields to their keys and gives out its card picture, or the missing icon,
 * and the shape of its area.
 */
#include "Configuration/Battle/SpellClientData.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SpellClientData)
{
    describe.Field("template", &SpellClientData::Template)
        .Field("preview", &SpellClientData::_preview)
        .Field("isSquare", &SpellClientData::_useSquarePreview)
        .Field("range", &SpellClientData::_previewRange);
}

Engine::Sprite* SpellClientData::GetPreview() const
{
    return _preview ? _preview.Get() : IconsConfiguration::GetMissingGraphicsIcon("No spell preview set for " + Name());
}

RangePreviewConfiguration SpellClientData::GetRangePreview() const
{
    // A _previewRange of 2 is stored as a Range of 1 for the square and of 2 for the circle.
    if (_useSquarePreview)
        return SquareRangePreview(_previewRange);
    return CircleRangePreview(_previewRange);
}

void SpellClientData::UseStandIns(const BattleClientConfiguration& configuration)
{
    // The range isn't set here, so a new record keeps a circle of radius 0.
    Template = configuration.MissingSpellTemplate;
    _preview = IconsConfiguration::GetIcon(IconType::MissingGraphics);
}

} // namespace Client
