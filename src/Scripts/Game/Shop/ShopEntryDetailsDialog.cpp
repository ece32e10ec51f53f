/*
 * Shows a shop product in detail, with one layout for card packs and another for everything else.
 * For a pack it works out the chance of each card from the rolls. The same odds feed the dialog
 * behind the odds button and the pool from which the example cards are picked. Refills show the
 * energy they fill, other goods their amount. The product's type also decides whether the dialog
 * closes on the purchase or on the claim.
 */
#include "ShopEntryDetailsDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/CardOdds/CardRollOdds.h"
#include "Game/Cards/Card.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "ProductOffer.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ShopEntryDetailsDialog)
{
    describe.Field("goods", &ShopEntryDetailsDialog::_defaultObjects)
        .Field("picture", &ShopEntryDetailsDialog::_productImage)
        .Field("stage", &ShopEntryDetailsDialog::_stage)
        .Field("amount", &ShopEntryDetailsDialog::_amountText)
        .Field("pack", &ShopEntryDetailsDialog::_cardPackObjects)
        .Field("packSize", &ShopEntryDetailsDialog::_cardPackDialogSize)
        .Field("packPicture", &ShopEntryDetailsDialog::_cardPackImage)
        .Field("description", &ShopEntryDetailsDialog::_cardPackDescriptionText)
        .Field("showcase", &ShopEntryDetailsDialog::_showcaseContainer)
        .Field("cards", &ShopEntryDetailsDialog::_cardsShowcase)
        .Field("odds", &ShopEntryDetailsDialog::_oddsButton);
}

bool ShopEntryDetailsDialog::ClosesWhenBought() const
{
    // Resources and bags stay open until they are claimed; CloseOnProductClaimed then closes the
    // dialog.
    const ProductType type = ShownProduct().GetProductType();
    return type != ProductType::Resources && type != ProductType::Bag;
}

bool ShopEntryDetailsDialog::CloseOnProductClaimed(const ProductDefinition& claimed) const
{
    // Compares ids, because an update may have replaced the definition. The first test leaves the
    // other types to the buy button, so a dialog closes in one way only.
    return !ClosesWhenBought() && claimed.Id == ShownProduct().Id;
}

// ---- What there is to see ------------------------------------------------------------------------------------------

void ShopEntryDetailsDialog::PrepareDialog()
{
    ProductDialog::PrepareDialog();
    const ShopProductClientData look
        = Configuration().ShopClientConfiguration().GetShopProductClientData(ShownProduct().Id);
    // Both layouts get the picture; which of them is seen is settled below.
    _productImage->SetSprite(look.GetIcon());
    _cardPackImage->SetSprite(look.GetIcon());
    if (look.Stage)
        _stage->SetSprite(look.Stage.Get());

    const auto* const pack = dynamic_cast<const CardPackProductDefinition*>(&ShownProduct());
    // Both are set each time, since an update prepares the open dialog again.
    _defaultObjects->SetActive(!pack);
    _cardPackObjects->SetActive(pack);
    if (pack)
        ShowCardPack(*pack);
    else
        ShowGoods();
}

void ShopEntryDetailsDialog::ShowGoods()
{
    const auto* const refill = dynamic_cast<const EnergyRefillProductDefinition*>(&ShownProduct());
    if (!refill)
        return _amountText->SetKey(ProductOffer::GetAmountText(ShownProduct()));
    // A withdrawn or sold out refill gives another result and so keeps its usual text.
    if (ProductOffer::CanPurchase(*refill, Progress()) == OperationResult::EnergyFull)
        return _amountText->SetKey("shop.purchase_details.energy.full");
    const TextKey energy(Language::GetEnergyNameKey(refill->EnergyType));
    _amountText->SetFormattedKey("shop.purchase_details.energy", {energy});
}

void ShopEntryDetailsDialog::ShowCardPack(const Pack& pack)
{
    SetDialogSize(_cardPackDialogSize);
    _cardPackDescriptionText->SetKey(Language::GetShopProductDescriptionKey(pack.Id));
    const Odds odds = GetOdds(pack, Progress());
    ShowCards(pack, odds);
    // The odds are copied into the action, as the local list is gone by the time of the touch.
    _oddsButton->SetOnClick([this, odds] {
        // One roll has one table of chances; with two or more the message speaks of several.
        const bool isSingle = odds.Count() < 2;
        Screens().ShowCardOddsCardPackDialog("shop.card_pack.odds.dialog.title",
            isSingle ? "shop.card_pack.odds.dialog.message.single" : "shop.card_pack.odds.dialog.message.multiple",
            odds);
    });
}

// Gives one entry for each roll, in the pack's order, with the chance of every card that the roll
// can draw.
List<CardRollOdds> ShopEntryDetailsDialog::GetOdds(const Pack& pack, const GameProgress& progress)
{
    List<CardRollOdds> odds;
    for (const auto& roll : pack.Rolls) {
        CardRollOdds entry(roll->NumberOfCards);
        // Built with the player's progress, so the odds are worked out anew whenever the dialog is
        // prepared.
        const CardPackBuckets drawn(*roll, *progress.GetConfig(), progress);
        for (const CardPackBucket& bucket : drawn.Buckets.Values()) {
            // A bucket's share is split evenly among its cards: weight 30 of 100 with 3 cards
            // gives each 0.1. Converting to Fix first keeps the fraction, which whole numbers
            // would cut to 0.
            const Fix chance = Fix::FromInt(bucket.Weight) / bucket.Cards.Count() / drawn.TotalWeights;
            for (const CardConfigId& card : bucket.Cards)
                entry.Probabilities.Add({{card, 1}, chance});
        }
        odds.Add(std::move(entry));
    }
    return odds;
}

void ShopEntryDetailsDialog::ShowCards(const Pack& pack, const Odds& odds)
{
    constexpr int CardWidth = 190, Gap = 10;
    const int count = pack.TotalNumberOfCards();
    // Gaps lie only between the cards: 5 cards take 5 * 190 + 4 * 10 = 990.
    _showcaseContainer->SetSize(Engine::Axis::Horizontal, float(count * CardWidth + (count - 1) * Gap));
    List<CardDefinition> cards;
    // A card that several rolls can give is added once for each, so it may be shown more than
    // once.
    for (const CardRollOdds& roll : odds) {
        for (const CardRollOdds::Entry& entry : roll.Probabilities)
            cards.Add(entry.Card);
    }
    for (int i = 0; i < _cardsShowcase.Count(); ++i) {
        // Ends at the pack's size or when the pool is used up: 2 possible cards fill 2 slots, even
        // in a pack of 5.
        const bool isShown = i < count && !cards.IsEmpty();
        _cardsShowcase[i]->Object().SetActive(isShown);
        if (!isShown)
            continue;
        // Each card in the pool is equally likely here, whatever its chance in the pack. These are
        // examples, not a preview of the draw.
        const int index = Engine::Random::Index(cards.Count());
        const CardDefinition card = cards[index];
        // Taken out of the pool, so that the next slot gets another entry.
        cards.RemoveAt(index);
        _cardsShowcase[i]->Init(card, [this, card] { Screens().ShowCardInformationDialog(card); });
    }
}

} // namespace Client
