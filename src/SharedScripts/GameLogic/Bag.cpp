/*
 * Builds, sums, scales and stores bags of amounts. Contents is a plain list that may name the same
 * thing more than once: the totals add such entries up, scaling treats each by itself, and only
 * GetUniqueContents and Normalize merge them. Reading also accepts older forms of stored bags.
 */
#include "GameLogic/Bag.h"

#include "Support/IntSharedUtils.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo BagEntry::GetJsonInfo()
{
    return Describe<BagEntry>("BagEntry")
        .Member("id", &BagEntry::Id)
        .Member("n", &BagEntry::Amount, OlderName("amount"));
}

// An amount of 0 gives an empty bag, which AsCurrency and AsAnyCurrency then refuse.
Bag::Bag(CurrencyType currency, int amount)
{
    GLH::Assert(currency != CurrencyType::None);
    Add(currency, amount);
}

Bag::Bag(EnergyType energy, int amount)
{
    GLH::Assert(energy != EnergyType::None);
    Add(energy, amount);
}

Bag& Bag::Add(EntityConfigId id, int amount)
{
    if (amount != 0)
        Contents.Add({std::move(id), amount});
    return *this;
}

int Bag::TotalGemAmount() const
{
    return GetTotalAmount([](const EntityConfigId& id) { return id.Is(CurrencyType::Gems); });
}

int Bag::TotalGoldAmount() const
{
    return GetTotalAmount([](const EntityConfigId& id) { return id.Is(CurrencyType::Gold); });
}

int Bag::AsCurrency(CurrencyType currency) const
{
    // The count is checked first, since the next lines read entry 0. Two entries of the same
    // currency fail too, until Normalize merges them.
    GLH::AssertEqual(Contents.Count(), 1);
    GLH::AssertEqual(Contents[0].Id.AsCurrencyType(), currency);
    return Contents[0].Amount;
}

std::pair<CurrencyType, int> Bag::AsAnyCurrency() const
{
    GLH::AssertEqual(Contents.Count(), 1);
    GLH::AssertNotEqual(Contents[0].Id.AsCurrencyType(), CurrencyType::None);
    return {Contents[0].Id.AsCurrencyType(), Contents[0].Amount};
}

IndexedDictionary<EntityConfigId, int> Bag::GetUniqueContents() const
{
    IndexedDictionary<EntityConfigId, int> amounts;
    for (const BagEntry& entry : Contents) {
        // The pointer leads into the dictionary, so the sum is written in place and the thing
        // keeps its position. Gems 5, gold 3, gems 2 become gems 7, gold 3.
        if (int* const amount = amounts.TryGetValue(entry.Id))
            *amount = IntSharedUtils::Add(*amount, entry.Amount);
        else
            amounts.Add(entry.Id, entry.Amount);
    }
    return amounts;
}

void Bag::Normalize()
{
    const auto amounts = GetUniqueContents();
    Contents.Clear();
    // Goes past Bag::Add, which would drop a sum of 0.
    for (const auto& [id, amount] : amounts)
        Contents.Add({id, amount});
}

Bag Bag::Times(int factor) const
{
    Bag product;
    for (const BagEntry& entry : Contents)
        product.Add(entry.Id, IntSharedUtils::Multiply(factor, entry.Amount));
    return product;
}

Bag Bag::Times(Fix factor) const
{
    Bag product;
    for (const BagEntry& entry : Contents)
        product.Add(entry.Id, Fix::RoundToInt(entry.Amount * factor));
    return product;
}

// Here too the fractions are lost per entry: two entries of 3 times 0.5 give 1 and 1, but one
// entry of 6 gives 3.
Bag Bag::TimesFloor(Fix factor) const
{
    Bag product;
    for (const BagEntry& entry : Contents)
        product.Add(entry.Id, Fix::FloorToInt(entry.Amount * factor));
    return product;
}

/// Older stored bags are a plain list of entries, or an object with an amount of gems or gold.
static bool ReadOlderForm(const void* node, void* object)
{
    const JsonValue& json = *static_cast<const JsonValue*>(node);
    Bag& bag = *static_cast<Bag*>(object);
    if (json.IsArray()) {
        // The entries are read through BagEntry's own description, so they may use the name
        // "amount" as well as "n".
        bag.Contents = JsonHandler::Read<List<BagEntry>>(json);
        return true;
    }
    // Gems win if both names are present; the gold is then ignored.
    const JsonValue* const gems = FindMember(json, "gems");
    const JsonValue* const amount = gems ? gems : FindMember(json, "gold");
    if (amount)
        bag = Bag(gems ? CurrencyType::Gems : CurrencyType::Gold, JsonHandler::Read<int>(*amount));
    // True even for an amount of 0, which leaves the bag empty. An object with neither name gives
    // false, and the bag is left untouched.
    return amount != nullptr;
}

JsonInfo Bag::GetJsonInfo()
{
    return Describe<Bag>("Bag").Member("c", &Bag::Contents).OlderForm(ReadOlderForm);
}

} // namespace GameLogic
