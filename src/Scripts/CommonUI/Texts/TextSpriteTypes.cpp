/*
 * Chooses the text picture for currencies, energies and damage types. Currencies and damage types
 * are matched by name where they can be, while energies are listed one by one. What has no match
 * becomes Missing, except the damage type None, which throws.
 */
#include "CommonUI/Texts/TextSpriteTypes.h"

namespace Client {

using namespace GameLogic;

namespace {

/// Most pictures have the name of their value.
TextSpriteType FromName(const std::string& name)
{
    // A new value needs no code here if a picture of the same name exists.
    return ParseEnum<TextSpriteType>(name).value_or(TextSpriteType::Missing);
}

} // namespace

TextSpriteType TextSpriteTypes::FromCurrencyType(CurrencyType currency)
{
    switch (currency) {
    // The pictures are named in the singular, so these two would not be found by name.
    case CurrencyType::Gems:
        return TextSpriteType::Gem;
    case CurrencyType::Trophies:
        return TextSpriteType::Trophy;
    default:
        return FromName(ToText(currency));
    }
}

TextSpriteType TextSpriteTypes::FromEnergyType(EnergyType energy)
{
    switch (energy) {
    case EnergyType::PveEnergy:
        return TextSpriteType::EnergyPve;
    case EnergyType::PvpEnergy:
        return TextSpriteType::EnergyPvp;
    case EnergyType::QuestEnergy:
        return TextSpriteType::EnergyQuest;
    case EnergyType::HordeEnergy:
        return TextSpriteType::EnergyHorde;
    default:
        return TextSpriteType::Missing;
    }
}

TextSpriteType TextSpriteTypes::FromDamageType(DamageType damage)
{
    // None would otherwise quietly become Missing, as no picture bears that name.
    if (damage == DamageType::None)
        throw ArgumentException("Damage Type None does not have an icon.");
    return FromName(ToText(damage));
}

TextSpriteType TextSpriteTypes::EmblemFromDamageType(DamageType damage)
{
    if (damage == DamageType::None)
        throw ArgumentException("Damage Type None does not have an emblem icon.");
    // Fire, for example, looks for "EmblemFire".
    return FromName("Emblem" + ToText(damage));
}

} // namespace Client
