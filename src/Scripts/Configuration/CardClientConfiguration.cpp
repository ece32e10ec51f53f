/*
 * Binds the card records, one for each damage type, to their keys and gives out their icons.
 */
#include "Configuration/CardClientConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_RECORD(CardClientData)
{
    describe.Field("tower", &CardClientData::Tower)
        .Field("previewBackground", &CardClientData::PreviewBackground)
        .Field("smallBase", &CardClientData::SmallBase)
        .Field("miniBase", &CardClientData::MiniBase)
        .Field("main", &CardClientData::Main)
        .Field("secondary", &CardClientData::Secondary)
        .Field("highlight", &CardClientData::Highlight)
        .Field("bright", &CardClientData::Bright)
        .Field("superBright", &CardClientData::SuperBright)
        .Field("gradientBottom", &CardClientData::GradientBottom);
}

DESCRIBE_CLASS(CardClientConfiguration)
{
    // The dictionary has the same name as its value type, which is why the header writes that type
    // as Client::CardClientData.
    describe.Field("cardFrameSmallSpell", &CardClientConfiguration::CardFrameSmallSpell)
        .Field("cards", &CardClientConfiguration::CardClientData);
}

Engine::Sprite* CardClientData::GetTowerIcon(DamageType damageType) const
{
    // The damage type serves just the message, as the record doesn't hold its own; it doesn't
    // choose the picture.
    return Tower ? Tower.Get()
                 : IconsConfiguration::GetMissingGraphicsIcon("No tower sprite set for " + ToText(damageType));
}

Engine::Sprite* CardClientData::GetDamageTypeIcon(DamageType damageType)
{
    // Static, since this icon comes from IconsConfiguration and not from a card's record.
    return IconsConfiguration::GetElementTypeIcon(damageType);
}

} // namespace Client
