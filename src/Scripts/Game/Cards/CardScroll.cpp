/*
 * Turns a list of owned cards into sorted entries and shows them in a pooled grid. Configure comes
 * first: it creates the grid that scrolling, lookups and RefreshStatuses work on, and later calls
 * only give that grid new entries. Each entry carries its own callbacks and a status computed by
 * the caller's function, which is kept so that RefreshStatuses can ask again.
 */
#include "CardScroll.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "Support/StringSharedUtils.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardScroll)
{
    describe.Field("card", &CardScroll::_cardTemplate)
        .Field("miniCard", &CardScroll::_miniCardTemplate)
        .Inject("activityManager", &CardScroll::_activityManager)
        .Inject("configurationManager", &CardScroll::_configurationManager);
}

void CardScroll::OnFrame()
{
    // The grid gets its frames only from here, and there is none before the first Configure.
    if (_pooledGridScroll)
        _pooledGridScroll->OnFrame();
}

void CardScroll::ScrollToTop()
{
    Object().Require<Engine::ScrollView>().SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

bool CardScroll::IsDragging() const
{
    constexpr float DraggingThreshold = 10;
    // Measures speed, not touch: a grid still coasting after the finger has left counts as
    // dragging, while a finger resting on a still grid does not.
    return Object().Require<Engine::ScrollView>().Velocity().Length() > DraggingThreshold;
}

void CardScroll::Configure(const Support::List<Ref<const CardInstance>>& availableCards, CardAction onCardClicked,
    CardAction onCardLongClicked, const Look& look)
{
    EnsureInjection();
    _getCardStatus = look.GetCardStatus;
    Grid::Pairs cards;
    for (const auto& card : availableCards) {
        // Null cards are left out, so the grid may have fewer entries than the list.
        if (!card)
            continue;
        const auto entry = MakeEntry(card, onCardLongClicked, look);
        entry->OnClick = onCardClicked;
        cards.Add({card->Id, entry});
    }
    // CompareCards is three-way, hence the test against 0. Cards that compare equal, such as two
    // like copies, stay in the order of availableCards.
    std::stable_sort(cards.begin(), cards.end(), [&](const auto& a, const auto& b) {
        return CardSorter::CompareCards(a.second->SortingInfo, b.second->SortingInfo, look.SortingMode) < 0;
    });

    if (_pooledGridScroll)
        return _pooledGridScroll->UpdateConfigurations(cards);
    const GridSpacing usualSpacing = look.UseMiniCards ? GridSpacing {14, 40} : GridSpacing {15, 30};
    _pooledGridScroll = std::make_unique<Grid>(cards, Object().Require<Engine::ScrollView>(), true, nullptr,
        look.Padding.value_or(GridPadding {10, 10, 30, 30}), look.Spacing.value_or(usualSpacing));
}

void CardScroll::RefreshStatuses()
{
    for (const auto& entry : Entries()) {
        const CardStatus status = _getCardStatus(*entry.Configuration->CardInstance);
        // The exchange stores the new status and yields the old one, so only cells whose status
        // changed are redrawn. Going from Ok to SelectedToDeck redraws a visible cell; a hidden
        // one just has its configuration updated. The cards are not sorted again, so nothing jumps
        // away under the player's finger.
        if (std::exchange(entry.Configuration->CardStatus, status) != status && entry.IsVisible())
            entry.Component()->SetConfiguration(entry.Configuration);
    }
}

Ref<CardInScrollGridEntryConfiguration> CardScroll::MakeEntry(
    const Ref<const CardInstance>& card, const CardAction& onLongClick, const Look& look) const
{
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    const CardDefinition& definition = card->Definition;
    const auto entry = New<CardInScrollGridEntryConfiguration>();
    entry->CardTemplate = look.UseMiniCards ? _miniCardTemplate : _cardTemplate;
    entry->IsMini = look.UseMiniCards;
    entry->CardInstance = card;
    // A finger that stops the scrolling grid is no long press on a card.
    entry->OnLongClick = [scroll = Engine::Handle<const CardScroll>(*this), onLongClick](const CardInstance& card) {
        // The wrapper is set even without a long click action, so that case has to be caught here.
        if (onLongClick && !scroll->IsDragging())
            onLongClick(card);
    };
    entry->ShowNotAllowedInformationBox
        = [screens = _activityManager](CardStatus status, const Engine::Rectangle& target) {
              // The text key comes from the name of the enum value: NotEnoughCardsInCollection
              // gives card.status.not_enough_cards_in_collection. Renaming a status therefore
              // means renaming its text as well.
              const std::string reason = StringSharedUtils::ToSnakeCase(Support::ToText(status));
              screens->ShowInformationBox("card.status.title.not_allowed", "card.status." + reason, target);
          };
    entry->CardStatus = look.GetCardStatus ? look.GetCardStatus(*card) : CardStatus::Ok;
    entry->IsGreatPick = DamageTypeConfiguration::IsGreatPick(*card, look.MonsterWeaknesses, rules);
    // The sorting number is left at its default for all cards here, so it never decides and rarity
    // is the first key after status.
    entry->SortingInfo = {definition.ConfigId, definition.GetRarity(rules), definition.GetDamageType(rules),
        definition.Level, entry->CardStatus};
    entry->ShowLevelUpIndicator = look.ShowLevelUpIndicator;
    return entry;
}

} // namespace Client
