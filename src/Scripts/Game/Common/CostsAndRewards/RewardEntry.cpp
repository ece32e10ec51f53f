/*
 * Shows one bag entry in one of two layouts, a card or a picture with texts. Init stores the id,
 * fills the matching layout and then switches the containers. The id also selects the look, which
 * supplies both the background and the sound, so Sound and Button are meant to be used after Init.
 */
#include "Game/Common/CostsAndRewards/RewardEntry.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(RewardEntry)
{
    describe.Field("cardLayout", &RewardEntry::_cardContainer)
        .Field("otherLayout", &RewardEntry::_otherContainer)
        .Field("card", &RewardEntry::_card)
        .Field("button", &RewardEntry::_button)
        .Field("picture", &RewardEntry::_image)
        .Field("stage", &RewardEntry::_stage)
        .Field("title", &RewardEntry::_name)
        .Field("amount", &RewardEntry::_amount)
        .Field("stars", &RewardEntry::_rarityStarsParent)
        .Field("currencies", &RewardEntry::_currencyLooks)
        .Field("energies", &RewardEntry::_energyLook)
        .Field("others", &RewardEntry::_otherLook)
        .Inject("activityManager", &RewardEntry::_activityManager)
        .Inject("configurationManager", &RewardEntry::_configurationManager);
}

DESCRIBE_RECORD(RewardEntry::Look)
{
    describe.Field("stage", &Look::Stage).Field("sound", &Look::Sound).Field("name", &Look::HasName);
}

void RewardEntry::Init(const BagEntry& entry, CardAction onCardClick, const std::string& customAmountFormat)
{
    // Has to come first: PrepareAsOther, FindLook and the click handler read the member, not the
    // entry.
    _id = entry.Id;
    EnsureInjection();
    const bool isCard = _id.Holds<CardConfigId>();
    // The click action concerns only cards and the amount format only the other layout; each is
    // dropped for the other kind.
    if (isCard)
        PrepareAsCard(_id.AsCardConfigId(), std::move(onCardClick));
    else
        PrepareAsOther(entry, customAmountFormat);
    _cardContainer->SetActive(isCard);
    _otherContainer->SetActive(!isCard);
}

void RewardEntry::PrepareAsCard(const CardConfigId& card, CardAction onCardClick)
{
    const CardDefinition definition(card, 1);
    std::function<void()> onClick;
    // Without an action the function stays empty, instead of wrapping an empty one that would
    // throw when called. The definition is captured by value, as the local ends with this method.
    if (onCardClick)
        onClick = [definition, onCardClick = std::move(onCardClick)] { onCardClick(definition); };
    _card->Init(definition, std::move(onClick));
    // Button dereferences this handle, so both layouts must set it.
    _shownButton = _card->Button();
}

void RewardEntry::PrepareAsOther(const BagEntry& entry, const std::string& customAmountFormat)
{
    _image->SetSprite(IconsConfiguration::GetEntityIcon(_id));
    _stage->SetSprite(FindLook().Stage.Get());
    // The name label is optional. Where it exists, the look decides whether it is visible.
    if (_name) {
        _name->SetKey(Language::GetEntityName(_id));
        _name->Object().SetActive(FindLook().HasName);
    }
    _amount->SetFormattedKey(customAmountFormat, {entry.Amount});

    ShowRarityStars(_rarityStarsParent.Get(), _id, *_configurationManager->LogicConfiguration());

    _shownButton = _button;
    // The id is read at the time of the click, so the handler follows the entry that was set last.
    _button->OnClick
        = Engine::WhileAlive(this, [this] { _activityManager->ShowEntityInformation(_id, _image->GetRectangle()); });
}

// Energy is tested first and has one look for all its types. A currency without a look of its own,
// and whatever else is not found in the dictionary, gets the common one.
const RewardEntry::Look& RewardEntry::FindLook() const
{
    if (_id.Holds<EnergyType>())
        return _energyLook;
    const Look* const look = _currencyLooks.TryGetValue(_id.AsCurrencyType());
    return look ? *look : _otherLook;
}

const QorCore::OptionalUiSfxVariantReference& RewardEntry::Sound() const
{
    return FindLook().Sound;
}

} // namespace Client
