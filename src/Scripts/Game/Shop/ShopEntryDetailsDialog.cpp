#include "ShopEntryDetailsDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/CloseOnceOnTop.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/CardOdds/CardRollOdds.h"
#include "Game/Cards/Card.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "ProductOffer.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ShopEntryDetailsDialog)
{
    describe.Field("title", &ShopEntryDetailsDialog::_titleText)
        .Field("buy", &ShopEntryDetailsDialog::_buyButton)
        .Field("goods", &ShopEntryDetailsDialog::_defaultObjects)
        .Field("picture", &ShopEntryDetailsDialog::_productImage)
        .Field("stage", &ShopEntryDetailsDialog::_stage)
        .Field("amount", &ShopEntryDetailsDialog::_amountText)
        .Field("pack", &ShopEntryDetailsDialog::_cardPackObjects)
        .Field("packSize", &ShopEntryDetailsDialog::_cardPackDialogSize)
        .Field("packPicture", &ShopEntryDetailsDialog::_cardPackImage)
        .Field("description", &ShopEntryDetailsDialog::_cardPackDescriptionText)
        .Field("showcase", &ShopEntryDetailsDialog::_showcaseContainer)
        .Field("cards", &ShopEntryDetailsDialog::_cardsShowcase)
        .Field("odds", &ShopEntryDetailsDialog::_oddsButton)
        .Inject("gameProgressManager", &ShopEntryDetailsDialog::_gameProgressManager)
        .Inject("configurationManager", &ShopEntryDetailsDialog::_configurationManager)
        .Inject("activityManager", &ShopEntryDetailsDialog::_activityManager);
}

bool ShopEntryDetailsDialog::CloseOnProductClaimed() const
{
    const ProductType type = _productDefinition->GetProductType();
    return type == ProductType::Resources || type == ProductType::Bag;
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void ShopEntryDetailsDialog::PrepareDialog()
{
    const ProductDefinitionId& id = _productDefinition->Id;
    const ShopProductClientData look = _configurationManager->ShopClientConfiguration().GetShopProductClientData(id);
    _titleText->SetKey(Language::GetShopProductNameKey(id));
    _productImage->SetSprite(look.GetIcon());
    _cardPackImage->SetSprite(look.GetIcon());
    if (look.Stage)
        _stage->SetSprite(look.Stage.Get());

    const auto* const pack = dynamic_cast<const CardPackProductDefinition*>(_productDefinition.Get());
    _defaultObjects->SetActive(!pack);
    _cardPackObjects->SetActive(pack);
    if (pack)
        ShowCardPack(*pack);
    else
        ShowGoods();
}

void ShopEntryDetailsDialog::PrepareButtons()
{
    _buyButton->Configure(_productDefinition, [this] {
        if (!CloseOnProductClaimed())
            CloseOnceOnTop(*this, *_activityManager);
    });
}

void ShopEntryDetailsDialog::EnterDialog()
{
    _heard.Add(_activityManager, &ActivityManager::OnProductBagCollected, [this](const ProductDefinition& collected) {
        if (CloseOnProductClaimed() && collected.Id == _productDefinition->Id)
            CloseOnceOnTop(*this, *_activityManager);
    });
    _heard.Add(_configurationManager, &ConfigurationManager::OnConfigurationUpdated, [this] { ShowUpdatedProduct(); });
}

/// What is no longer sold stays as it was, and its button is deaf.
void ShopEntryDetailsDialog::ShowUpdatedProduct()
{
    const auto& products = _gameProgressManager->CurrentProgress().GetConfig()->Shop->Products;
    if (const auto* const product = products.TryGetValue(_productDefinition->Id)) {
        _productDefinition = *product;
        PrepareDialog();
        PrepareButtons();
    }
}

// ---- What there is to see ------------------------------------------------------------------------------------------

void ShopEntryDetailsDialog::ShowGoods()
{
    if (const auto* const goods = dynamic_cast<const ResourcesProductDefinition*>(_productDefinition.Get()))
        return _amountText->SetKey(ProductOffer::GetAmountText(goods->Resources));
    if (_productDefinition->GetProductType() != ProductType::EnergyRefill)
        return _amountText->SetKey({});
    const OperationResult result
        = ProductOffer::CanPurchase(*_productDefinition, _gameProgressManager->CurrentProgress());
    _amountText->SetKey(
        result == OperationResult::EnergyFull ? "shop.purchase_details.energy.full" : "shop.purchase_details.energy");
}

void ShopEntryDetailsDialog::ShowCardPack(const Pack& pack)
{
    SetDialogSize(_cardPackDialogSize);
    _cardPackDescriptionText->SetKey(Language::GetShopProductDescriptionKey(pack.Id));
    const Odds odds = GetOdds(pack, _gameProgressManager->CurrentProgress());
    ShowCards(pack, odds);
    _oddsButton->SetOnClick([this, odds] {
        const bool isSingle = odds.Count() < 2;
        _activityManager->ShowCardOddsCardPackDialog("shop.card_pack.odds.dialog.title",
            isSingle ? "shop.card_pack.odds.dialog.message.single" : "shop.card_pack.odds.dialog.message.multiple",
            odds);
    });
}

List<CardRollOdds> ShopEntryDetailsDialog::GetOdds(const Pack& pack, const GameProgress& progress)
{
    List<CardRollOdds> odds;
    for (const auto& roll : pack.Rolls) {
        CardRollOdds entry(roll->NumberOfCards);
        const CardPackBuckets drawn(*roll, *progress.GetConfig(), progress);
        for (const CardPackBucket& bucket : drawn.Buckets.Values()) {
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
    _showcaseContainer->SetSize(Engine::Axis::Horizontal, float(count * CardWidth + (count - 1) * Gap));
    List<CardDefinition> cards;
    for (const CardRollOdds& roll : odds) {
        for (const CardRollOdds::Entry& entry : roll.Probabilities)
            cards.Add(entry.Card);
    }
    for (int i = 0; i < _cardsShowcase.Count(); ++i) {
        const bool isShown = i < count && !cards.IsEmpty();
        _cardsShowcase[i]->Object().SetActive(isShown);
        if (!isShown)
            continue;
        const int index = Engine::Random::Index(cards.Count());
        const CardDefinition card = cards[index];
        cards.RemoveAt(index);
        _cardsShowcase[i]->Init(card, [this, card] { _activityManager->ShowCardInformationDialog(card); });
    }
}

} // namespace Client
