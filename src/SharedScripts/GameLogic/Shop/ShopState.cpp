/*
 * Applies purchases to the player's progress and keeps what later ones depend on: the recent
 * purchase times, the starter offer and the numbers of tokens spent. CanPurchaseProduct is the
 * check that changes nothing. Both purchase operations end in ApplyPurchase, which drops expired
 * data, checks, delivers, deducts the cost and records the time, in this order. Init must run
 * before anything else, because the other methods reach the configuration and the clock through
 * the progress.
 */
#include "GameLogic/Shop/ShopState.h"

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/GameTimer.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "Support/GLH.h"
#include "Support/Text.h"

namespace GameLogic {

JsonInfo StarterOfferState::GetJsonInfo()
{
    return Describe<StarterOfferState>("StarterOfferState")
        .Member("timer", &StarterOfferState::Timer)
        .Member("purchased", &StarterOfferState::Purchased);
}

JsonInfo ShopState::GetJsonInfo()
{
    return Describe<ShopState>("ShopState")
        .Member("recentPurchases", &ShopState::_recentPurchases, MappedBy("id"))
        .Member("starterOfferState", &ShopState::_starterOfferState)
        .Member("basicCommonCardTokensSpent", &ShopState::_basicCommonCardTokensSpent)
        .Member("basicUncommonCardTokensSpent", &ShopState::_basicUncommonCardTokensSpent);
}

void StarterOfferState::Init(GameProgress& progress, bool firstTime)
{
    // The progress is not part of the JSON, so it is set after loading as well as for a new
    // player. Only a new player needs a new timer.
    _progress = progress;
    if (firstTime)
        Timer = New<GameTimer>();
    Timer->Init(progress);
}

void StarterOfferState::Activate()
{
    const int hours = _progress->GetConfig()->Shop->StarterOffer->AvailableDurationHours;
    // The timer takes seconds: 48 hours become 172800.
    Timer->Start(hours * 3600, 0, 0, true);
}

// Purchased outlasts the timer, so the offer stays inactive even if the timer is started again.
void StarterOfferState::MarkPurchase()
{
    Timer->Stop();
    Purchased = true;
}

std::string StarterOfferState::PlacementId() const
{
    // A fixed id instead of the product's, the same as in OfferStartedEvent.
    return std::string(ShopState::StarterOfferId);
}

int64_t StarterOfferState::ExpiresAt() const
{
    return Timer->EndTime();
}

void ShopState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime) {
        _recentPurchases.Clear();
        _starterOfferState = New<StarterOfferState>();
    }
    _starterOfferState->Init(progress, firstTime);
}

const ShopConfiguration& ShopState::ShopConfig() const
{
    return *_progress->GetConfig()->Shop;
}

// Null before the start, after the end and once the offer was bought.
Ref<const GameTimer> ShopState::ActiveStarterOfferTimer() const
{
    const Ref<const GameTimer> timer = _starterOfferState->Timer;
    return !_starterOfferState->Purchased && timer->Ticking() ? timer : nullptr;
}

// The first match wins: a product that is both the starter offer and in the shop follows the rules
// of the offer. The offer's placement is returned even while its timer is not running. Null means
// that the product has no place of sale or is disabled.
Ref<const IProductPlacement> ShopState::GetProductPlacement(const ProductDefinition& definition) const
{
    if (definition.Disabled)
        return nullptr;
    if (definition.Id == ShopConfig().StarterOffer->ProductId)
        return _starterOfferState;
    if (const auto* const placement = ShopConfig().ShopProductPlacements.TryGetValue(definition.Id))
        return *placement;
    const auto questPlacements = _progress->QuestsState->GetActiveQuestAssociatedProducts();
    return GLH::Lookup(definition.Id, questPlacements);
}

bool ShopState::IsSoldOut(const ProductDefinition& definition) const
{
    const Ref<const IProductPlacement> placement = GetProductPlacement(definition);
    // A product without a placement is not sold out, which does not mean that it can be bought.
    return placement && placement->IsSoldOut(GLH::Lookup(definition.Id, _recentPurchases).Get(), _progress->Time);
}

bool ShopState::WasPurchasedAt(const ProductDefinitionId& productId, int64_t time) const
{
    const Ref<ProductPurchaseData> purchases = GLH::Lookup(productId, _recentPurchases);
    // Two counts single out one second: for the times 10, 20 and 30 and the time 20, 2 purchases
    // since 20 exceed 1 since 21. Purchases that have expired are no longer found.
    return purchases && purchases->NumberOfPurchasesSince(time) > purchases->NumberOfPurchasesSince(time + 1);
}

OperationResult ShopState::CanPurchaseProduct(const ProductDefinitionId& productId) const
{
    const Ref<ProductDefinition>& product = GLH::Resolve(productId, ShopConfig().Products);
    if (!IsProductAvailableInShop(*product))
        return OperationResult::ItemUnavailable;
    OperationResult result = product->IsPurchasable(*_progress);
    if (result == OperationResult::Ok)
        result = _progress->CanRemoveBag(product->GetPrice(*_progress));
    // Sold out is reported last: if the player also lacks the gems, the result is the one of
    // CanRemoveBag.
    return result == OperationResult::Ok && IsSoldOut(*product) ? OperationResult::SoldOut : result;
}

void ShopState::TriggerStarterOffer()
{
    // The timer starts before the event is recorded, so a receiver finds the offer running.
    _starterOfferState->Activate();
    _progress->RecordChange(New<OfferStartedEvent>(std::string(StarterOfferId)));
}

void ShopState::PurchaseProduct(PurchaseProductOperation& operation)
{
    ApplyPurchase(operation, nullptr);
}

void ShopState::PurchaseProductWithRandom(PurchaseProductWithRandomOperation& operation)
{
    ApplyPurchase(operation, operation.ServerInput);
}

// The random input is null for a purchase without random content, and then a card pack can't be
// delivered.
void ShopState::ApplyPurchase(PurchaseProductOperation& operation, const Ref<ServerRandom>& random)
{
    const Ref<ProductDefinition>& product = GLH::Resolve(operation.ProductId, ShopConfig().Products);
    RemoveExpiredProductData();
    // A product paid with real money is delivered even if the shop no longer sells it.
    const OperationResult result
        = product->IsRealMoneyProduct() ? product->IsPurchasable(*_progress) : CanPurchaseProduct(product->Id);
    GLH::Assert(result == OperationResult::Ok);
    // Delivery must come before the cost. A pack looks up its forced cards by the tokens spent so
    // far and only while a token is left; if the last token were deducted first, the pack would
    // count as paid with gems.
    operation.EntitiesReceived = DeliverProduct(product, random);
    DeductCost(*product);

    // The entry is missing for a first purchase, and also when the last one has just expired.
    if (!_recentPurchases.ContainsKey(product->Id))
        _recentPurchases.Add(product->Id, New<ProductPurchaseData>(product->Id));
    _recentPurchases[product->Id]->RecordPurchase(_progress->Time, ShopConfig());
}

void ShopState::RemoveExpiredProductData()
{
    // Backwards, because RemoveAt moves the later entries down: after removing 1 of 0 to 2, the
    // former 2 is at 1 and was already checked.
    for (int i = _recentPurchases.Count() - 1; i >= 0; --i) {
        if (!ShopConfig().ShouldKeepProductData(_progress->Time, *_recentPurchases.Values()[i]))
            _recentPurchases.RemoveAt(i);
    }
}

Bag ShopState::DeliverProduct(const Ref<ProductDefinition>& product, const Ref<ServerRandom>& random)
{
    // Cleared even when the delivery throws.
    const struct Mark {
        bool& IsSet;
        ~Mark() { IsSet = false; }
    } mark {ApplyingRealMoneyPurchase};
    // IsSet is a reference, so this sets ApplyingRealMoneyPurchase itself, although the mark is
    // const. The flag holds until the method returns, including while the event is recorded.
    mark.IsSet = product->IsRealMoneyProduct();

    Bag received;
    CardList cards;
    if (const auto refill = product.As<EnergyRefillProductDefinition>()) {
        // RefillEnergy returns the amount for the received bag, so the refill is not added a
        // second time with AddBag.
        received = {refill->EnergyType, _progress->RefillEnergy(refill->EnergyType)};
    } else if (const auto resources = product.As<ResourcesProductDefinition>()) {
        received = resources->Resources;
        _progress->AddBag(received);
    } else if (const auto bag = product.As<BagProductDefinition>()) {
        received = bag->Contents();
        _progress->AddBag(received);
        // The offer is marked only in this branch, so its product must be a bag.
        if (bag->Id == ShopConfig().StarterOffer->ProductId)
            _starterOfferState->MarkPurchase();
    } else if (const auto pack = product.As<CardPackProductDefinition>()) {
        // A seed of 0 was never set.
        GLH::AssertWithContext(random && random->Seed != 0,
            Format("Can't purchase {0} without random.", {ToText(product->GetProductType())}));
        cards = OpenCardPack(*pack, random->Random());
        for (const Ref<const CardInstance>& card : cards)
            received.Add(card->Definition.ConfigId, 1);
    }
    // The cards are moved into the event, so the received bag has to be filled before.
    _progress->RecordChange(New<ProductPurchasedEvent>(product, std::move(cards)));
    return received;
}

void ShopState::DeductCost(const ProductDefinition& product)
{
    const auto* const pack = dynamic_cast<const CardPackProductDefinition*>(&product);
    // Must run before RemoveBag, since the last token would otherwise be gone and not counted.
    // Each comparison adds 1 or 0, so other tokens change neither number.
    if (pack && pack->ConsumesToken(*_progress)) {
        _basicCommonCardTokensSpent += pack->Token == CurrencyType::BasicCommonCardToken;
        _basicUncommonCardTokensSpent += pack->Token == CurrencyType::BasicUncommonCardToken;
    }
    _progress->RemoveBag(product.GetPrice(*_progress));
}

ShopState::CardList ShopState::OpenCardPack(const CardPackProductDefinition& pack, IRandom& random)
{
    // All buckets are built and checked before the first card is added. So no pack is half opened
    // when a roll is empty, and the cards received from this pack don't change the chances of its
    // later rolls.
    List<CardPackBuckets> rolls;
    for (const Ref<CardPackRollConfiguration>& roll : pack.Rolls) {
        rolls.Add(CardPackBuckets(*roll, *_progress->GetConfig(), *_progress));
        GLH::Assert(roll->NumberOfCards <= 0 || rolls.Last().TotalWeights > 0);
    }

    CardList cards;
    // Forced cards take nothing from the random numbers and don't reduce the drawn ones: 2 forced
    // cards and a roll of 5 give 7.
    if (const Ref<ForcedCardPackResultConfiguration> forced = GetForcedCardPackResultIfNeeded(pack)) {
        for (const CardConfigId& card : forced->Cards)
            cards.Add(_progress->CardsState->AddCard(card, 1));
    }
    // The buckets have the same index as their roll. The order of the draws decides which cards a
    // seed gives, so it must stay the same.
    for (int i = 0; i < rolls.Count(); ++i) {
        for (int n = 0; n < pack.Rolls[i]->NumberOfCards; ++n)
            cards.Add(_progress->CardsState->AddCard(rolls[i].PickCard(random), 1));
    }
    return cards;
}

Ref<ForcedCardPackResultConfiguration> ShopState::GetForcedCardPackResultIfNeeded(
    const CardPackProductDefinition& pack) const
{
    // Packs paid with gems neither get forced cards nor count as spent tokens.
    if (!pack.ConsumesToken(*_progress))
        return nullptr;
    switch (pack.Token) {
    case CurrencyType::BasicCommonCardToken:
        // The number still excludes this pack, hence the plus one: after 4 tokens spent, the
        // result for token number 5 applies.
        return GLH::Lookup(_basicCommonCardTokensSpent + 1, ShopConfig().BasicCommonCardTokensForcedResults);
    case CurrencyType::BasicUncommonCardToken:
        return GLH::Lookup(_basicUncommonCardTokensSpent + 1, ShopConfig().BasicUncommonCardTokensForcedResults);
    default:
        return nullptr;
    }
}

} // namespace GameLogic
