#pragma once

#include "GameLogic/Items/ItemState.h"
#include "GameLogic/ProgressPointer.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class CurrencyAmount {
public:
    CurrencyType Currency {};
    int Amount = 0;

    static JsonInfo GetJsonInfo();
};

/// The player's currencies and items. An amount of 0 is stored as no entry. Trophies are kept by the progress itself.
class InventoryState {
public:
    void Init(GameProgress& progress, bool firstTime);

    int GetBalance(CurrencyType currency) const;
    /// For all currencies but gems.
    void SetBalance(CurrencyType currency, int amount);
    void ChangeBalance(CurrencyType currency, int change);

    /// Gems bought with money are counted separately and spent first. Their number is negative after a refund of gems
    /// that were already spent; then gains pay that debt back, and spending adds to it.
    void ChangeGemBalance(int change, bool paid);

    int GetItemAmount(const ItemConfigId& id) const;
    void AddItem(const ItemConfigId& id, int amount, std::string context = "");

    static JsonInfo GetJsonInfo();

private:
    void ApplyGemBalanceChange(int change, bool paid);

    ProgressPointer _progress;
    int _freeGems = 0;
    int _paidGems = 0;
    IndexedDictionary<CurrencyType, CurrencyAmount> _currencyBalances;
    IndexedDictionary<ItemConfigId, ItemState> _inventory;
};

} // namespace GameLogic
