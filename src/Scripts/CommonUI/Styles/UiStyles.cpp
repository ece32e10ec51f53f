/*
 * Connects the members of the shared style asset and of its records with their names in the data,
 * and answers lookups in the loaded asset. A caller gets the asset from Instance and asks a getter
 * with an enum value. The getters hand that value and the dictionary for it to ResolveStyle, so a
 * value without an entry is treated the same way for colours, materials, buttons and tabs. The
 * getters are const and leave the asset as it was loaded.
 */
#include "CommonUI/Styles/UiStyles.h"

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Styles/ResolveStyle.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Material.h"
#include "Engine/Interface/Canvas.h"
#include "GameLogic/Monsters/MonsterCategory.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_RECORD(GenericButtonStyleData)
{
    describe.Field("sprite", &GenericButtonStyleData::Sprite)
        .Field("pressed", &GenericButtonStyleData::PressedSprite)
        .Field("sound", &GenericButtonStyleData::ClickSound);
}

DESCRIBE_RECORD(GenericButtonSizeData)
{
    describe.Field("minWidth", &GenericButtonSizeData::MinWidth)
        .Field("maxWidth", &GenericButtonSizeData::MaxWidth)
        .Field("height", &GenericButtonSizeData::Height)
        .Field("textSize", &GenericButtonSizeData::TextSize)
        .Field("borderScale", &GenericButtonSizeData::BorderScale);
}

DESCRIBE_RECORD(TabButtonStyleData)
{
    describe.Field("sprite", &TabButtonStyleData::Sprite)
        .Field("selected", &TabButtonStyleData::SelectedSprite)
        .Field("disabled", &TabButtonStyleData::DisabledSprite);
}

DESCRIBE_RECORD(RarityColors)
{
    describe.Field("base", &RarityColors::Base)
        .Field("bottom", &RarityColors::BottomGradient)
        .Field("textTop", &RarityColors::TextTop)
        .Field("textBottom", &RarityColors::TextBottom);
}

DESCRIBE_CLASS(UiStyles)
{
    // Several names differ from their members: "rarityColors" fills _rarityTypeColors, "button"
    // fills GenericButtonTemplate and "disabledIconAlpha" fills DisableButtonIconAlpha. Search for
    // the string as well as the member before renaming either.
    describe.Field("commonColors", &UiStyles::_commonColors)
        .Field("damageTypeColors", &UiStyles::_damageTypeColors)
        .Field("rarityColors", &UiStyles::_rarityTypeColors)
        .Field("damageTypeGradients", &UiStyles::_damageTypeGradients)
        .Field("damageTypeMaterials", &UiStyles::_damageTypeMaterials)
        .Field("chatNotificationColors", &UiStyles::_chatNotificationColors)
        .Field("monsterCategoryColors", &UiStyles::_monsterCategoryColors)
        .Field("monsterRushColor", &UiStyles::MonsterRushColor)
        .Field("playerColor", &UiStyles::PlayerColor)
        .Field("opponentColor", &UiStyles::OpponentColor)
        .Field("buttonStyles", &UiStyles::_genericButtonStyles)
        .Field("buttonSizes", &UiStyles::_genericButtonSizes)
        .Field("tabStyles", &UiStyles::_tabButtonStyles)
        .Field("disabledButton", &UiStyles::DisabledGenericButtonGraphic)
        .Field("grayscale", &UiStyles::GrayscaleMaterial)
        .Field("disabledIconAlpha", &UiStyles::DisableButtonIconAlpha)
        .Field("button", &UiStyles::GenericButtonTemplate)
        .Field("resourcesContainer", &UiStyles::ResourcesContainerTemplate)
        .Field("viewHeader", &UiStyles::ViewHeaderTemplate)
        .Field("dialogDimmer", &UiStyles::DialogDimmer)
        .Field("rarityStar", &UiStyles::RarityStar);
}

const UiStyles& UiStyles::Instance()
{
    // No pointer is kept here: each call goes through the resources of the current world.
    return *Engine::Handle(Engine::World::Current().Resources().LoadForGood<UiStyles>("UiStyles/UiStyles"));
}

const Engine::Color& UiStyles::GetCommonColor(CommonColor color) const
{
    return ResolveStyle(color, _commonColors);
}

const Engine::Color& UiStyles::GetDamageTypeColor(DamageType type) const
{
    return ResolveStyle(type, _damageTypeColors);
}

const RarityColors& UiStyles::GetRarityTypeColor(RarityType rarity) const
{
    return ResolveStyle(rarity, _rarityTypeColors);
}

Engine::TextGradient UiStyles::GetDamageTypeGradient(DamageType type) const
{
    // Only the first and last colours count. Red, orange and yellow give red for both upper
    // corners and yellow for both lower ones; a single colour fills all four.
    const Gradient& colors = ResolveStyle(type, _damageTypeGradients);
    // The order matters for an empty list: at(0) throws before back() is reached, which would be
    // undefined there.
    const Engine::Color top = colors.at(0), foot = colors.back();
    return {top, top, foot, foot};
}

Engine::Material* UiStyles::GetDamageTypeMaterial(DamageType type) const
{
    // The pointer is borrowed from the asset's handle; the caller must not delete it.
    return ResolveStyle(type, _damageTypeMaterials).Get();
}

const Engine::Color& UiStyles::GetChatNotificationColor(ChatMessageType type) const
{
    return ResolveStyle(type, _chatNotificationColors);
}

const Engine::Color& UiStyles::GetMonsterCategoryColor(MonsterCategory category) const
{
    return ResolveStyle(category, _monsterCategoryColors);
}

const GenericButtonStyleData& UiStyles::GetGenericButtonStyleData(GenericButtonStyle style) const
{
    // GenericButtonStyle::None gets no special treatment here, so a button that keeps its style
    // has to skip this lookup.
    return ResolveStyle(style, _genericButtonStyles);
}

const GenericButtonSizeData& UiStyles::GetGenericButtonSizeData(GenericButtonSize size) const
{
    // The same holds for CustomSize, whose numbers are in the button and not in the dictionary.
    return ResolveStyle(size, _genericButtonSizes);
}

const TabButtonStyleData& UiStyles::GetTabButtonStyleData(TabButtonStyle style) const
{
    return ResolveStyle(style, _tabButtonStyles);
}

float UiStyles::GetRarityStarWidth() const
{
    // Converts the sprite's width to canvas units: a star 0.5 wide gives half of
    // ReferencePixelsPerUnit. RarityStar must be set in the asset, as it is dereferenced here.
    return RarityStar->Size().X * Engine::Canvas::ReferencePixelsPerUnit;
}

} // namespace Client
