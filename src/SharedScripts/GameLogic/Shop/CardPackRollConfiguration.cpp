/*
 * Splits the cards of a pack roll into weighted buckets and picks cards from them. The roll makes
 * a bucket for each combination of card type, rarity and damage type with a nonzero weight.
 * Ownable cards are then filed under the matching text key, and buckets that stay empty are
 * dropped. A pick draws a bucket by weight and then one of its cards, so a card becomes less
 * likely the more cards share its bucket.
 */
#include "GameLogic/Shop/CardPackRollConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "Support/Picker.h"

namespace GameLogic {

JsonInfo CardTypeWeight::GetJsonInfo()
{
    return Describe<CardTypeWeight>("CardTypeWeight")
        .Member("cardType", &CardTypeWeight::CardType)
        .Member("weight", &CardTypeWeight::Weight);
}

JsonInfo RarityWeight::GetJsonInfo()
{
    return Describe<RarityWeight>("RarityWeight")
        .Member("rarity", &RarityWeight::Rarity)
        .Member("weight", &RarityWeight::Weight);
}

JsonInfo DamageTypeWeight::GetJsonInfo()
{
    return Describe<DamageTypeWeight>("DamageTypeWeight")
        .Member("damageType", &DamageTypeWeight::DamageType)
        .Member("weight", &DamageTypeWeight::Weight);
}

JsonInfo CardPackRollConfiguration::GetJsonInfo()
{
    using Roll = CardPackRollConfiguration;
    return Describe<Roll>("CardPackRollConfiguration")
        .Member("numberOfCards", &Roll::NumberOfCards)
        .Member("cardTypeWeights", &Roll::CardTypeWeights, Optional | MappedBy("cardType"))
        .Member("rarityWeights", &Roll::RarityWeights, Optional | MappedBy("rarity"))
        .Member("damageTypeWeights", &Roll::DamageTypeWeights, Optional | MappedBy("damageType"));
}

namespace {

/// The values of a property that get their own buckets, in ascending order; a single absent value when the roll has no
/// weights for it.
template <typename T, typename Weight>
List<std::optional<T>> GetWeighedValues(const std::optional<IndexedDictionary<T, Weight>>& weights)
{
    if (!weights || weights->IsEmpty())
        return {std::nullopt};
    List<std::optional<T>> values;
    // Going through the enum instead of the weights makes the bucket order independent of the
    // order in the configuration. PickCard relies on that order.
    for (const EnumInfo::Member& member : EnumInfoOf(T()).Members()) {
        if (weights->ContainsKey(T(member.Value)))
            values.Add(T(member.Value));
    }
    return values;
}

/// 1 for a property without weights, 0 for a value that is missing in them.
template <typename T, typename Weight>
int GetWeight(const std::optional<T>& value, const std::optional<IndexedDictionary<T, Weight>>& weights)
{
    if (!value || !weights || weights->IsEmpty())
        return 1;
    const Weight* const weight = weights->TryGetValue(*value);
    return weight ? weight->Weight : 0;
}

} // namespace

std::string CardPackBucketConfiguration::BucketKey() const
{
    // Buckets and cards meet only through this text, so both sides must fill in the same
    // properties.
    return ToText(CardType) + "-" + ToText(RarityType) + "-" + ToText(DamageType);
}

int CardPackRollConfiguration::GetBucketWeight(const CardPackBucketConfiguration& bucket) const
{
    // A card type weight of 3 and a rarity weight of 10 without damage type weights give 3 * 10 *
    // 1 = 30. A single 0 rules out the whole combination.
    return GetWeight(bucket.CardType, CardTypeWeights) * GetWeight(bucket.RarityType, RarityWeights)
        * GetWeight(bucket.DamageType, DamageTypeWeights);
}

CardPackRollConfiguration::BucketTable CardPackRollConfiguration::GetBuckets() const
{
    BucketTable buckets;
    for (const auto& cardType : GetWeighedValues(CardTypeWeights)) {
        for (const auto& rarity : GetWeighedValues(RarityWeights)) {
            for (const auto& damageType : GetWeighedValues(DamageTypeWeights)) {
                const CardPackBucketConfiguration configuration {cardType, rarity, damageType};
                const int weight = GetBucketWeight(configuration);
                if (weight != 0)
                    buckets.Add(configuration.BucketKey(), {configuration, weight, {}});
            }
        }
    }
    return buckets;
}

CardPackBuckets::CardPackBuckets(
    const CardPackRollConfiguration& roll, const LogicConfiguration& config, const GameProgress& progress)
{
    CardPackRollConfiguration::BucketTable buckets = roll.GetBuckets();
    const auto file = [&](CardType cardType, const auto& cards) {
        for (const auto& [id, card] : cards) {
            // Only weighed properties are filled in, as in the bucket keys. With rarity weights
            // alone, towers and monsters of the same rarity share a bucket.
            CardPackBucketConfiguration kind;
            if (roll.HasCardTypeWeights())
                kind.CardType = cardType;
            if (roll.HasRarityWeights())
                kind.RarityType = card->Rarity;
            if (roll.HasDamageTypeWeights())
                kind.DamageType = card->MonsterDamageType;
            // A card whose combination has no bucket cannot come from this roll.
            if (CardPackBucket* const bucket = buckets.TryGetValue(kind.BucketKey()))
                bucket->Cards.Add(id);
        }
    };
    file(CardType::Tower, *config.Battle->GetOwnableTowers(progress.Time));
    if (progress.PvpEnabledAndUnlocked())
        file(CardType::Monster, *config.Battle->GetOwnableMonsters(progress.Time));

    for (const auto& [key, bucket] : buckets) {
        // The weight of an empty bucket must stay out of the total, or a draw could land where
        // there is no card. If the weights are 30, 50 and 20 and the second is empty, the total is
        // 50 and the chances become 60% and 40%.
        if (bucket.Cards.IsEmpty())
            continue;
        TotalWeights += bucket.Weight;
        Buckets.Add(key, std::move(bucket));
    }
}

CardConfigId CardPackBuckets::PickCard(IRandom& random) const
{
    // With weights 30 and 20, a drawn 35 passes the first bucket, leaves 5 and lands in the
    // second.
    int left = random.NextInt(TotalWeights);
    for (const CardPackBucket& bucket : Buckets.Values()) {
        if (left < bucket.Weight)
            return Picker::PickRandom(bucket.Cards, random);
        left -= bucket.Weight;
    }
    // As long as there are buckets and TotalWeights is the sum of their weights, the loop returns
    // first, so the two must change together.
    throw GameLogicException("No card pack bucket for the drawn weight");
}

} // namespace GameLogic
