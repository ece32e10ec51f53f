#pragma once

#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Ids.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "QorCore/Language/TextKey.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class MonsterDefinition;
class SpellConfiguration;
class StatusEffectConfiguration;
class TowerDefinition;
class WeaponDefinition;
class WeaponSpawningTowerDefinition;

} // namespace GameLogic

namespace Client {

using QorCore::TextKey;

class TowerClientData;

/// The values of a text's placeholders, by their names.
using TextArguments = Support::IndexedDictionary<std::string, TextKey>;
/// A text filled with them. A placeholder without an argument stays empty.
TextKey Explain(std::string id, TextArguments arguments);

/// A line of a card's information: what it shows, and the text that explains it. Lines copy all numbers, so they may
/// outlive the definitions that they were made from.
class ICardStat {
public:
    virtual ~ICardStat() = default;

    // Ids of texts.

    std::string TitleKey;
    std::string InfoBoxTitleKey;

    TextKey FormattedValue;

    virtual Engine::Sprite* GetCardStatIcon() const = 0;
    /// Whether the dialog leaves the line out. Only towers have client data.
    virtual bool IsHidden(const TowerClientData*) const { return _isHidden; }

    // What the next card level changes. The argument is the same line at that level, or null.

    /// Of the first number that changes.
    float NextLevelDelta(const ICardStat* next) const;
    bool ChangesInLevelUp(const ICardStat* next) const { return NextLevelDelta(next) != 0; }
    /// Numbers are followed by their change, words are not.
    virtual TextKey GetValueTextKey(const ICardStat*) const { return FormattedValue; }
    TextKey GetDescriptionTextKey(const ICardStat* next) const;

protected:
    /// A number that the explanation can name.
    struct Number {
        std::string Name;
        /// Decides its format and unit.
        GameLogic::StatType ShownAs;
        float Value;
    };

    /// Named after the stat. The first number of a name counts.
    void Add(GameLogic::StatType stat, float value);
    void Add(const std::string& name, GameLogic::StatType shownAs, float value);
    void Add(const std::string& name, TextKey word) { _words.Set(name, std::move(word)); }

    std::string _descriptionKey;
    bool _isHidden = false;

private:
    static float Delta(const Number& number, const ICardStat* next);

    Support::List<Number> _numbers;
    TextArguments _words;
};

/// The lines of a card at one level. Every level has the same ones.
using CardStats = Support::List<Support::Ref<const ICardStat>>;

CardStats MakeMonsterStats(const GameLogic::MonsterDefinition& monster);
CardStats MakeTowerStats(const GameLogic::TowerDefinition& tower);
CardStats MakeSpellStats(const GameLogic::SpellConfiguration& spell);

/// One number or word.
class CardStat final : public ICardStat {
public:
    /// The modifier chooses among the texts of one stat; it may be empty.
    CardStat(GameLogic::StatType type, float value, const std::string& modifier = {});
    CardStat(GameLogic::StatType type, const TextKey& word, const std::string& modifier);

    Engine::Sprite* GetCardStatIcon() const override;
    bool IsHidden(const TowerClientData* tower) const override;
    TextKey GetValueTextKey(const ICardStat* next) const override;

    static TextKey ToFormattedValue(GameLogic::StatType type, float value);

private:
    bool IsWorthNothing() const;

    GameLogic::StatType _type;
    float _value = 0;
    bool _hasNamedValue = false;
};

/// Several numbers of one kind of weapon.
class CombinedCardStat final : public ICardStat {
public:
    CombinedCardStat(GameLogic::StatType type, const GameLogic::WeaponDefinition& weapon,
        const GameLogic::WeaponSpawningTowerDefinition& tower);

    Engine::Sprite* GetCardStatIcon() const override;

private:
    void AddNumbers(const GameLogic::WeaponDefinition& weapon, const GameLogic::WeaponSpawningTowerDefinition& tower);

    GameLogic::StatType _type;
};

/// The status effect that a hit leaves on a monster.
class StatusEffectCardStat final : public ICardStat {
public:
    StatusEffectCardStat(const GameLogic::StatusEffectConfiguration& effect, const GameLogic::WeaponDefinition& weapon);

    Engine::Sprite* GetCardStatIcon() const override;

private:
    GameLogic::StatusEffectConfigId _id;
};

/// How far a tower reaches, or whom it chooses.
class TowerPropertyCardStat final : public ICardStat {
public:
    TowerPropertyCardStat(
        const GameLogic::TowerPropertyConfiguration& property, const GameLogic::TowerDefinition& tower);

    Engine::Sprite* GetCardStatIcon() const override;

private:
    GameLogic::TowerPropertyType _type;
};

} // namespace Client
