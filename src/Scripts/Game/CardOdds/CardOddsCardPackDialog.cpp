/*
 * Adapts the odds dialog to packs with one or several rolls. PrepareDialog first arranges the
 * layout, then has the base class build the grid, and finally connects the tabs to ShowRoll. Each
 * tab is labelled with the number of cards and the rarities that its roll can give.
 */
#include "CardOddsCardPackDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

DESCRIBE_CLASS(CardOddsCardPackDialog)
{
    describe.Field("tabs", &CardOddsCardPackDialog::_tabs);
}

void CardOddsCardPackDialog::PrepareDialog()
{
    using enum TabType;
    const bool hasTabs = CardRollOddsList().Count() > 1;
    _tabs->Object().SetActive(hasTabs);
    if (!hasTabs) {
        // The list takes the room of the tabs.
        const float top = Engine::Rectangle::Of(_tabs->Object())->OffsetMax().Y;
        Window().SetOffsetMax({Window().OffsetMax().X, top});
    }
    CardOddsDialog::PrepareDialog();
    if (!hasTabs)
        return;
    _tabs->SetupTabs({CardPackOddsGuaranteed, CardPackOddsRandom});
    // The base class already shows the first roll, so this switch happens before the subscription
    // below and does not trigger ShowRoll.
    _tabs->SwitchTab(CardPackOddsGuaranteed);
    for (int i = 0; i < 2; ++i)
        _tabs->SetTabButtonText(i, GetTabText(CardRollOddsList()[i]));
    _tabs->OnTabSwitched.Subscribe([this](TabType tab) { ShowRoll(tab == CardPackOddsGuaranteed ? 0 : 1); });
}

TextKey CardOddsCardPackDialog::GetTabText(const CardRollOdds& odds) const
{
    // Both start at the opposite end, so the first entry replaces them: a single Common card
    // leaves both at Common.
    RarityType lowest = RarityType::Legendary, highest = RarityType::Common;
    for (const auto& entry : odds.Probabilities) {
        const RarityType rarity = entry.Card.GetRarity(Rules());
        lowest = std::min(lowest, rarity);
        highest = std::max(highest, rarity);
    }
    const TextKey rarities = lowest == highest
        ? Language::GetFriendlyRarity(highest)
        : TextKey::Format("shop.card_pack.odds.tab_text.rarity_range",
            {Language::GetFriendlyRarity(lowest), Language::GetFriendlyRarity(highest)});
    return TextKey::Combine({"shop.card_pack.odds.tab_text.amount", std::to_string(odds.NumberOfCards)}, rarities);
}

} // namespace Client
