#pragma once

#include "CommonUI/Styles/ChatMessageType.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "Engine/Text/TextLayout.h"
#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"

namespace Engine {

class Camera;
class Material;

} // namespace Engine

namespace GameLogic {

enum class MonsterCategory;

} // namespace GameLogic

namespace Client {

class QorButton;

DEFINE_ENUM(CommonColor, White = 0, Black = 1, Gray = 2, LightGray = 3, Warning = 4, ResourceAvailable = 10,
    ResourceUnavailable = 11, SuccessGreen = 15);

/// Yellow is the one main step or a price in gems, green confirms, blue opens something, red leaves, pink offers, gray
/// explains why not.
DEFINE_ENUM(GenericButtonStyle, Blue = 0, Red = 1, Yellow = 2, Green = 3, Pink = 4, Gray = 5,
    /// Keeps the current style.
    None = 99);

DEFINE_ENUM(GenericButtonSize, Default = 0, Big = 1, SmallSquare = 2, InformationBox = 3, BuyButtonShop = 4,
    BuyButtonOffer = 5, TinySquare = 6, LanguageSelectionButton = 10,
    /// The size in the button's own fields.
    CustomSize = 99);

DEFINE_ENUM(TabButtonStyle, Default, Darker, Tintable);

struct GenericButtonStyleData {
    DESCRIBED_RECORD(GenericButtonStyleData);

    Engine::Handle<Engine::Sprite> Sprite;
    Engine::Handle<Engine::Sprite> PressedSprite;
    /// Unless the button has a sound of its own.
    std::string ClickSound;
};

/// In units of the canvas. The button is as wide as its text needs, within the limits.
struct GenericButtonSizeData {
    DESCRIBED_RECORD(GenericButtonSizeData);

    int MinWidth = 0;
    /// 0 is none.
    int MaxWidth = 0;
    int Height = 0;
    int TextSize = 0;
    /// Of the sprite, whose border would be too wide for a low button.
    float BorderScale = 1;
};

struct TabButtonStyleData {
    DESCRIBED_RECORD(TabButtonStyleData);

    Engine::Handle<Engine::Sprite> Sprite;
    Engine::Handle<Engine::Sprite> SelectedSprite;
    Engine::Handle<Engine::Sprite> DisabledSprite;
};

struct RarityColors {
    DESCRIBED_RECORD(RarityColors);

    Engine::Color Base;
    Engine::Color BottomGradient;
    Engine::Color TextTop;
    Engine::Color TextBottom;
};

/// The look that all screens share, from "UiStyles/UiStyles". A style without an entry there is a GameLogicException.
class UiStyles final : public Engine::DataAsset {
    DESCRIBED_CLASS(UiStyles, Engine::DataAsset);

public:
    static const UiStyles& Instance();

    const Engine::Color& GetCommonColor(CommonColor color) const;
    const Engine::Color& GetDamageTypeColor(GameLogic::DamageType type) const;
    const RarityColors& GetRarityTypeColor(GameLogic::RarityType rarity) const;
    Engine::TextGradient GetDamageTypeGradient(GameLogic::DamageType type) const;
    /// For the glow of things of a damage type.
    Engine::Material* GetDamageTypeMaterial(GameLogic::DamageType type) const;
    const Engine::Color& GetChatNotificationColor(ChatMessageType type) const;
    const Engine::Color& GetMonsterCategoryColor(GameLogic::MonsterCategory category) const;
    Engine::Color MonsterRushColor;
    Engine::Color PlayerColor;
    Engine::Color OpponentColor;

    const GenericButtonStyleData& GetGenericButtonStyleData(GenericButtonStyle style) const;
    const GenericButtonSizeData& GetGenericButtonSizeData(GenericButtonSize size) const;
    const TabButtonStyleData& GetTabButtonStyleData(TabButtonStyle style) const;
    Engine::Handle<Engine::Sprite> DisabledGenericButtonGraphic;
    /// For what takes no clicks.
    Engine::Handle<Engine::Material> GrayscaleMaterial;
    float DisableButtonIconAlpha = 1;

    // Templates.

    Engine::Handle<QorButton> GenericButtonTemplate;
    /// The counters of dialogs.
    Engine::Handle<Engine::SceneObject> ResourcesContainerTemplate;
    Engine::Handle<Engine::SceneObject> ViewHeaderTemplate;
    Engine::Handle<QorButton> DialogDimmer;

    Engine::Handle<Engine::Sprite> RarityStar;
    /// In units of the canvas, for rows of stars.
    float GetRarityStarWidth() const;

private:
    /// From the top of the letters to their foot.
    using Gradient = std::vector<Engine::Color>;

    Support::IndexedDictionary<CommonColor, Engine::Color> _commonColors;
    Support::IndexedDictionary<GameLogic::DamageType, Engine::Color> _damageTypeColors;
    Support::IndexedDictionary<GameLogic::RarityType, RarityColors> _rarityTypeColors;
    Support::IndexedDictionary<GameLogic::DamageType, Gradient> _damageTypeGradients;
    Support::IndexedDictionary<GameLogic::DamageType, Engine::Handle<Engine::Material>> _damageTypeMaterials;
    Support::IndexedDictionary<ChatMessageType, Engine::Color> _chatNotificationColors;
    Support::IndexedDictionary<GameLogic::MonsterCategory, Engine::Color> _monsterCategoryColors;
    Support::IndexedDictionary<GenericButtonStyle, GenericButtonStyleData> _genericButtonStyles;
    Support::IndexedDictionary<GenericButtonSize, GenericButtonSizeData> _genericButtonSizes;
    Support::IndexedDictionary<TabButtonStyle, TabButtonStyleData> _tabButtonStyles;
};

} // namespace Client
