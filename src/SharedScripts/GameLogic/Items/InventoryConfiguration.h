#pragma once

#include "GameLogic/Enums.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class LogicConfiguration;

/// An emblem pays for the levels of cards of its element.
class EmblemConfiguration {
public:
    EmblemConfigId Id;
    DamageType Element {};
    RarityType Rarity {};
    int GemValue = 0;

    static JsonInfo GetJsonInfo();
};

/// The emblems, one for each element and rarity.
class InventoryConfiguration {
public:
    IndexedDictionary<EmblemConfigId, Ref<EmblemConfiguration>> Emblems;

    void Init();

    const Ref<EmblemConfiguration>& GetEmblemByRarityAndElement(RarityType rarity, DamageType element) const;
    const Ref<EmblemConfiguration>& GetEmblemConfiguration(const EmblemConfigId& emblemConfigId) const;

    /// The rarity of anything that a bag can hold; currencies and energies are common.
    RarityType GetRarity(const EntityConfigId& entity, const LogicConfiguration& logicConfiguration) const;
    bool ShouldShowRarityStars(const EntityConfigId& entity) const;

    static JsonInfo GetJsonInfo();

private:
    IndexedDictionary<DamageType, IndexedDictionary<RarityType, Ref<EmblemConfiguration>>> _emblemsByElement;
};

} // namespace GameLogic
