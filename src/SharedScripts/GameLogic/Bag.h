#pragma once

#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class BagEntry {
public:
    BagEntry() = default;
    BagEntry(EntityConfigId id, int amount) : Id(std::move(id)), Amount(amount) { }

    EntityConfigId Id;
    int Amount = 0;

    friend bool operator==(const BagEntry&, const BagEntry&) = default;

    static const JsonInfo& GetJsonInfo();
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

    /// The amounts of each thing together, in the order of first appearance.
    IndexedDictionary<EntityConfigId, int> GetUniqueContents() const;
    /// Leaves one entry for each thing, even where its amounts cancel out.
    void Normalize();

    friend bool operator==(const Bag&, const Bag&) = default;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
