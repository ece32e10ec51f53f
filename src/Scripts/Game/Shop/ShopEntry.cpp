/*
 * Draws one cell of the shop's grid from its configuration. SetConfiguration is the only way in:
 * it wires the buttons, then shows the contents, the example cards, the offer and the timer. The
 * cell decides nothing about buying; it shows the ready offer and passes touches to the
 * configuration's actions. Some parts are optional, so that cells of different layouts can share
 * this class.
 */
#include "ShopEntry.h"

#include "CommonUI/ActionIds.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Counters/ClientTimer.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

DESCRIBE_CLASS(ShopEntry)
{
    describe.Field("picture", &ShopEntry::_productImage)
        .Field("stage", &ShopEntry::_stage)
        .Field("cards", &ShopEntry::_cards)
        .Field("name", &ShopEntry::_nameText)
        .Field("amount", &ShopEntry::_amountText)
        .Field("description", &ShopEntry::_descriptionText)
        .Field("buy", &ShopEntry::_buyButton)
        .Field("info", &ShopEntry::_infoButton)
        .Field("details", &ShopEntry::_detailsButton)
        .Field("veil", &ShopEntry::_cannotPurchaseOverlay)
        .Field("unavailable", &ShopEntry::_unavailableText)
        .Field("loading", &ShopEntry::_loadingIndicator)
        .Field("tokens", &ShopEntry::_tokenBadge)
        .Field("badge", &ShopEntry::_newItemBadge)
        .Field("timer", &ShopEntry::_timerContainer)
        .Field("timeLeft", &ShopEntry::_timerText)
        .Inject("gameProgressManager", &ShopEntry::_gameProgressManager);
}

int ShopElementGridEntryConfiguration::Width() const
{
    // A pack is wider than three other products side by side, which take 3 * 320 = 960.
    return Definition->GetProductType() == ProductType::CardPack ? 1000 : 320;
}

void ShopEntry::SetConfiguration(const Ref<ShopElementGridEntryConfiguration>& config)
{
    // Has to come first, since the cards and the timer below read the injected progress manager.
    EnsureInjection();
    // Holds the configuration itself, so the product and the action stay alive as long as a button
    // can be touched.
    const auto showDetails = [config] { config->OnInfoButtonClick(config->Definition); };
    _detailsButton->OnClick = showDetails;
    // A cell without this button still opens the details through _detailsButton.
    if (_infoButton)
        _infoButton->SetOnClick(showDetails);
    NameButtons(config->Definition->Id.ToString());
    _nameText->SetKey(Language::GetShopProductNameKey(config->Definition->Id));
    _productImage->SetSprite(config->ClientData.GetIcon());
    if (config->ClientData.Stage)
        _stage->SetSprite(config->ClientData.Stage.Get());
    ShowContents(*config);
    ShowCards(config->ClientData);
    ShowOffer(*config);
    // Uses the placement's id, the same one that ShopActivity removes when the player touches the
    // product.
    if (_newItemBadge)
        _newItemBadge->Configure(config->ProductPlacement->PlacementId(), {HighlightType::NewShopItem});
    if (_timerContainer)
        ShowTimer(*config->ProductPlacement);
}

/// For tests, which touch buttons by their ids.
void ShopEntry::NameButtons(const std::string& product)
{
    _detailsButton->Object().Require<DynamicActionId>().SetId("Shop.Product." + product);
    _buyButton->Object().Require<DynamicActionId>().SetId("Shop.Buy." + product);
}

void ShopEntry::ShowOffer(const Configuration& config)
{
    const ProductOffer& offer = config.Offer;
    // Copies the action and the product, because the reference to the configuration ends with this
    // call.
    _buyButton->Configure(
        offer.CostText, [click = config.OnBuyButtonClick, product = config.Definition] { click(product); },
        offer.PriceStyle);
    // Without a price there is nothing to touch yet, for example while the store hasn't sent it.
    _buyButton->Object().SetActive(offer.CostText != TextKey());
    _buyButton->SetIsInteractable(offer.IsBuyButtonInteractable);
    // The details are locked together with the purchase, so a sold out product can't be opened
    // from here either.
    _detailsButton->SetIsInteractable(offer.IsBuyButtonInteractable);
    if (_infoButton)
        _infoButton->SetIsInteractable(offer.IsBuyButtonInteractable);
    _cannotPurchaseOverlay->SetActive(!offer.IsBuyButtonInteractable);
    _loadingIndicator->SetActive(offer.IsLoading);
    // Empty while the product can be bought, which clears a reason shown earlier.
    _unavailableText->SetKey(offer.IsNotAvailableTextKey);
}

void ShopEntry::ShowContents(const Configuration& config)
{
    _amountText->SetKey(ProductOffer::GetAmountText(*config.Definition));
    const auto* const pack = dynamic_cast<const CardPackProductDefinition*>(&*config.Definition);
    // The description and the token badge belong to packs, so other cells may lack them.
    if (!pack)
        return;
    _descriptionText->SetKey(Language::GetShopProductDescriptionKey(pack->Id));
    // Only packs with a token of their own count what the player could buy with it.
    if (pack->Token == CurrencyType::None)
        _tokenBadge->Disable();
    else
        _tokenBadge->Configure(ToText(pack->Token), {HighlightType::TokenCardPack});
}

/// An update may have removed a tower.
void ShopEntry::ShowCards(const ShopProductClientData& look)
{
    const auto& towers = _gameProgressManager->CurrentProgress().GetConfig()->Battle->Towers;
    for (int i = 0; i < _cards.Count(); ++i) {
        // The index is checked before the card is read. With 3 slots and 2 cards the third slot is
        // hidden, and so is the slot of a removed tower.
        const bool isKnown = i < look.Cards.Count() && towers.ContainsKey(TowerConfigId(look.Cards[i]));
        _cards[i]->Object().SetActive(isKnown);
        if (isKnown)
            _cards[i]->Init({TowerConfigId(look.Cards[i]), 1});
    }
}

void ShopEntry::ShowTimer(const IProductPlacement& placement)
{
    const int64_t end = placement.ExpiresAt();
    // An end of 0 means that the placement doesn't expire.
    _timerContainer->SetActive(end != 0);
    // Measured against the progress's time: an end of 5000 at time 4400 leaves 600.
    const ClientTimer timer(end - _gameProgressManager->CurrentProgress().Time);
    // The timer is copied into the action, which is still used after this method has returned.
    _timerText->SetKeyWithTimer([timer] { return timer.SecondsLeft(); });
}

} // namespace Client
