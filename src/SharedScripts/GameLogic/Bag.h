#pragma once

#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/Fix.h"
#include "Support/GLH.h"

namespace GameLogic {

class BagEntry {
public:
    BagEntry() = default;
    BagEntry(EntityConfigId id, int amount) : Id(std::move(id)), Amount(amount) { }

    EntityConfigId Id;
    int Amount = 0;

    friend bool operator==(const BagEntry&, const BagEntry&) = default;

    static JsonInfo GetJsonInfo();
};

/// Any cost or reward: amounts of whatever the player can have, in the order in which they are granted. Entries of the
/// same thing stay apart until Normalize.
class Bag {
public:
    Bag() = default;
    Bag(EntityConfigId id, int amount) { Add(std::move(id), amount); }
    Bag(CurrencyType currency, int amount);
    Bag(EnergyType energy, int amount);

    List<BagEntry> Contents;

    /// Adds an entry, unless the amount is 0.
    Bag& Add(EntityConfigId id, int amount);
    /// Adds all entries as they are, those with amount 0 too.
    void Add(const Bag& other) { Contents.AddRange(other.Contents); }
    void Add(BagEntry entry) { Contents.Add(std::move(entry)); }

    bool IsEmpty() const { return Contents.IsEmpty(); }
    /// Whether any entry is of a kind: ContainsType<CurrencyType>()
    template <typename Kind> bool ContainsType() const
    {
        return GLH::Any(Contents, [](const BagEntry& entry) { return entry.Id.template Holds<Kind>(); });
    }

    /// The amounts of all entries whose id passes the test.
    template <typename Predicate> int GetTotalAmount(Predicate predicate) const
    {
        int total = 0;
        for (const BagEntry& entry : Contents)
            total += predicate(entry.Id) ? entry.Amount : 0;
        return total;
    }
    int TotalGemAmount() const;
    int TotalGoldAmount() const;

    // For bags that must hold one currency and nothing else, such as prices; any other throws.

    int AsCurrency(CurrencyType currency) const;
    std::pair<CurrencyType, int> AsAnyCurrency() const;

    /// The amounts of each thing together, in the order of first appearance.
    IndexedDictionary<EntityConfigId, int> GetUniqueContents() const;
    /// Leaves one entry for each thing, even where its amounts cancel out.
    void Normalize();

    // New bags, without what comes to 0.

    Bag Times(int factor) const;
    Bag Times(Fix factor) const;
    Bag TimesFloor(Fix factor) const;

    friend bool operator==(const Bag&, const Bag&) = default;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
