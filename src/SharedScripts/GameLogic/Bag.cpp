#include "GameLogic/Bag.h"

#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& BagEntry::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<BagEntry>("BagEntry").Member("id", &BagEntry::Id).Member("n", &BagEntry::Amount);
    return info;
}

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

IndexedDictionary<EntityConfigId, int> Bag::GetUniqueContents() const
{
    IndexedDictionary<EntityConfigId, int> amounts;
    for (const BagEntry& entry : Contents) {
        if (int* const amount = amounts.TryGetValue(entry.Id))
            *amount += entry.Amount;
        else
            amounts.Add(entry.Id, entry.Amount);
    }
    return amounts;
}

void Bag::Normalize()
{
    const auto amounts = GetUniqueContents();
    Contents.Clear();
    for (const auto& [id, amount] : amounts)
        Contents.Add({id, amount});
}

const JsonInfo& Bag::GetJsonInfo()
{
    static const JsonInfo info = Describe<Bag>("Bag").Member("c", &Bag::Contents);
    return info;
}

} // namespace GameLogic
