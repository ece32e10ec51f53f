/*
 * Finds the sprite for whatever the interface has to picture, in the tables of one configuration
 * asset. Table lookups run through Find, which returns the entry or falls back to the icon for
 * missing graphics with a warning. Mails, bars, damage types and monster ranks have no table of
 * their own here and are first mapped to an IconType for GetIcon. Load can fetch the asset before
 * the first lookup needs it.
 */
#include "CommonUI/Styles/IconsConfiguration.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(IconsConfiguration)
{
    describe.Field("common", &IconsConfiguration::_commonIcons)
        .Field("currencies", &IconsConfiguration::_currencyIcons)
        .Field("energies", &IconsConfiguration::_energyIcons)
        .Field("stats", &IconsConfiguration::_statIcons)
        .Field("towerProperties", &IconsConfiguration::_towerPropertyIcons)
        .Field("monsterCategories", &IconsConfiguration::_monsterCategoryIcons)
        .Field("monsterProperties", &IconsConfiguration::_monsterPropertyIcons)
        .Field("statusEffects", &IconsConfiguration::_statusEffectIcons)
        .Field("emblems", &IconsConfiguration::_emblemIcons)
        .Field("pvpTiers", &IconsConfiguration::_pvpTierIcons)
        .Field("missing", &IconsConfiguration::_missingGraphicsTemplate);
}

namespace {

// Shared by Load and ConfigurationInstance, since loading ahead only helps if both name the same
// asset.
constexpr const char* ResourcePath = "Configuration/IconsConfiguration";

// What an entry with an empty sprite means: IsMissing treats it like an absent key, ShowsNothing
// returns it as null. An absent key gets the fallback either way.
enum class Unset { IsMissing, ShowsNothing };

/// The kind is for the warning. Some tables may hold entries without a sprite, which show nothing.
template <typename Icons, typename TKey>
Engine::Sprite* Find(const Icons& icons, const TKey& key, const char* kind, Unset unset)
{
    // The pointer tells whether the key is there, the handle behind it whether it has a sprite. A
    // currency listed without a sprite thus gives null silently, while a stat listed without one
    // gives the fallback and a warning.
    const auto* const icon = icons.TryGetValue(key);
    if (icon && (*icon || unset == Unset::ShowsNothing))
        return icon->Get();
    return IconsConfiguration::GetMissingGraphicsIcon("No " + std::string(kind) + " for " + ToText(key));
}

} // namespace

Engine::Routine IconsConfiguration::Load()
{
    Engine::Resources& resources = Engine::World::Current().Resources();
    // Has to come first: LoadForGood is also what a first use calls, and would block the frame if
    // the asset were not loaded yet.
    co_yield resources.LoadAsync<IconsConfiguration>(ResourcePath);
    resources.LoadForGood<IconsConfiguration>(ResourcePath);
}

const IconsConfiguration& IconsConfiguration::ConfigurationInstance()
{
    return *Engine::Handle(Engine::World::Current().Resources().LoadForGood<IconsConfiguration>(ResourcePath));
}

Engine::Sprite* IconsConfiguration::GetIcon(IconType type)
{
    return Find(ConfigurationInstance()._commonIcons, type, "icon", Unset::IsMissing);
}

Engine::Sprite* IconsConfiguration::GetMissingGraphicsIcon(const std::string& context)
{
    QorLog::Warn(context);
    // Not through GetIcon: if this icon were missing too, Find would call back here without end.
    return GLH::Lookup(IconType::MissingGraphics, ConfigurationInstance()._commonIcons).Get();
}

Engine::SceneObject& IconsConfiguration::GetMissingGraphicsObject(const std::string& context)
{
    QorLog::Warn(context);
    return GetMissingGraphicsObject();
}

Engine::SceneObject& IconsConfiguration::GetMissingGraphicsObject()
{
    // The template itself and not a copy, so a change to it would reach everyone who uses it.
    return *ConfigurationInstance()._missingGraphicsTemplate;
}

Engine::Sprite* IconsConfiguration::GetEntityIcon(const EntityConfigId& id)
{
    const auto getCardIcon = [](const CardConfigId&) { return GetIcon(IconType::RewardCardBack); };
    // One handler for each kind of id: currency, item, card and energy. Cards share the picture of
    // a card back, whatever their id.
    return id.Match(GetCurrencyTypeIcon, GetItemIcon, getCardIcon, GetEnergyTypeIcon);
}

Engine::Sprite* IconsConfiguration::GetCurrencyTypeIcon(CurrencyType currency)
{
    // Callers must be ready for null, which a currency listed without a sprite gives.
    return Find(ConfigurationInstance()._currencyIcons, currency, "currency icon", Unset::ShowsNothing);
}

Engine::Sprite* IconsConfiguration::GetEnergyTypeIcon(EnergyType energy)
{
    return Find(ConfigurationInstance()._energyIcons, energy, "energy icon", Unset::ShowsNothing);
}

Engine::Sprite* IconsConfiguration::GetItemIcon(const ItemConfigId& id)
{
    // Items have no table of their own; they are pictured by their emblem, which is why the
    // warning for emblems speaks of an item icon.
    return GetEmblemIcon(id.AsEmblemConfigId());
}

Engine::Sprite* IconsConfiguration::GetEmblemIcon(const EmblemConfigId& id)
{
    return Find(ConfigurationInstance()._emblemIcons, id.ToString(), "item icon", Unset::ShowsNothing);
}

Engine::Sprite* IconsConfiguration::GetBarSprite(const EntityConfigId& id)
{
    // Only these two energies have a bar. Any other id, energies included, gets the fallback and a
    // warning.
    if (id.Is(EnergyType::PvpEnergy))
        return GetIcon(IconType::ResourceBarPvP);
    if (id.Is(EnergyType::PveEnergy))
        return GetIcon(IconType::ResourceBarPvE);
    return GetMissingGraphicsIcon("No bar sprite for " + id.ToString());
}

Engine::Sprite* IconsConfiguration::GetMailIcon(MailType type, bool isOpened)
{
    // The icon names are not built alike: the plain name is the opened picture for texts, but the
    // unopened one for donations.
    switch (type) {
    case MailType::Text:
        return GetIcon(isOpened ? IconType::MailText : IconType::MailTextUnopened);
    case MailType::Donation:
        return GetIcon(isOpened ? IconType::MailDonationOpened : IconType::MailDonation);
    }
    // Reached by a type that has no case above.
    return GetMissingGraphicsIcon("No mail icon for " + ToText(type));
}

Engine::Sprite* IconsConfiguration::GetPvpTierIcon(const PvpTierConfigId& id)
{
    return Find(ConfigurationInstance()._pvpTierIcons, id.ToString(), "tier icon", Unset::ShowsNothing);
}

Engine::Sprite* IconsConfiguration::GetElementTypeIcon(DamageType type)
{
    // The cast works because IconType repeats the numbers of the damage types, so the type
    // numbered 3 becomes IconType::Fire. The range check keeps other types from turning into an
    // unrelated icon, as 15 would into MonsterNormal.
    if (type >= DamageType::Metal && type <= DamageType::Water)
        return GetIcon(IconType(type));
    return GetMissingGraphicsIcon("No damage type icon for " + ToText(type));
}

Engine::Sprite* IconsConfiguration::GetStatSprite(StatType stat)
{
    return Find(ConfigurationInstance()._statIcons, stat, "stat icon", Unset::IsMissing);
}

Engine::Sprite* IconsConfiguration::GetStatusEffectIcon(const StatusEffectConfigId& id)
{
    // Keyed by the text of the id. An effect listed without a sprite gives null, unlike a monster
    // property, which gets the fallback.
    return Find(ConfigurationInstance()._statusEffectIcons, id.ToString(), "status effect icon", Unset::ShowsNothing);
}

Engine::Sprite* IconsConfiguration::GetTowerPropertyIcon(TowerPropertyType type)
{
    return Find(ConfigurationInstance()._towerPropertyIcons, type, "tower property icon", Unset::IsMissing);
}

Engine::Sprite* IconsConfiguration::GetMonsterPropertyIcon(const MonsterPropertyConfigId& id)
{
    return Find(
        ConfigurationInstance()._monsterPropertyIcons, id.ToString(), "monster property icon", Unset::IsMissing);
}

Engine::Sprite* IconsConfiguration::GetMonsterCategoryIcon(MonsterCategory category)
{
    return Find(ConfigurationInstance()._monsterCategoryIcons, category, "monster category icon", Unset::IsMissing);
}

// Uses three fixed common icons and not the category table, so another category gets the fallback
// here even if GetMonsterCategoryIcon has a sprite for it.
Engine::Sprite* IconsConfiguration::GetMonsterIcon(MonsterCategory category)
{
    switch (category) {
    case MonsterCategory::Regular:
        return GetIcon(IconType::MonsterNormal);
    case MonsterCategory::Elite:
        return GetIcon(IconType::MonsterElite);
    case MonsterCategory::Boss:
        return GetIcon(IconType::MonsterBoss);
    default:
        return GetMissingGraphicsIcon("No monster category icon for " + ToText(category));
    }
}

} // namespace Client
