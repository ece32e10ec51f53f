/*
 * Lists the cards of a roll with their probabilities in a scrolling grid. Configure stores the
 * rolls and has to come before PrepareDialog, which turns each into a list of cells and opens the
 * grid with the first. ShowRoll later swaps in another prepared list. Within a list the rarities
 * descend, and each is split into towers and monsters under titles that carry the summed
 * probability.
 */
#include "CardOddsDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardOddsDialog)
{
    describe.Field("title", &CardOddsDialog::_title)
        .Field("message", &CardOddsDialog::_message)
        .Field("list", &CardOddsDialog::_scrollView)
        .Field("card", &CardOddsDialog::_cardTemplate)
        .Field("rarity", &CardOddsDialog::_rarityTitleTemplate)
        .Inject("gameProgressManager", &CardOddsDialog::_gameProgressManager)
        .Inject("activityManager", &CardOddsDialog::_activityManager);
}

void CardOddsDialog::Configure(const QorCore::TextKey& title, const QorCore::TextKey& message, List<CardRollOdds> rolls)
{
    _title->SetKey(title);
    _message->SetKey(message);
    _cardRollOddsList = std::move(rolls);
}

const LogicConfiguration& CardOddsDialog::Rules() const
{
    return *Progress().GetConfig();
}

const GameProgress& CardOddsDialog::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

void CardOddsDialog::PrepareDialog()
{
    for (const CardRollOdds& odds : _cardRollOddsList)
        _configurationsPerRoll.Add(PrepareRoll(odds));
    // The type is taken from the member, so the template arguments of the grid are written only in
    // the header.
    _grid = std::make_unique<decltype(_grid)::element_type>(
        _configurationsPerRoll.First(), *_scrollView, true, nullptr, GridPadding {0, 0, 0, 30}, GridSpacing {10, 15});
}

void CardOddsDialog::OnFrame()
{
    // There is no grid until PrepareDialog has run.
    if (_grid)
        _grid->OnFrame();
}

void CardOddsDialog::ShowRoll(int roll)
{
    _grid->UpdateConfigurations(_configurationsPerRoll[roll]);
    // Resets the scroll position, so that it does not carry over from the roll shown before.
    _grid->SetNormalizedPosition(1);
}

// ---- The cells -----------------------------------------------------------------------------------------------------

static double SumOf(const CardOddsDialog::Cells& cards)
{
    double sum = 0;
    for (const auto& [name, card] : cards)
        sum += card->Probability.Double();
    return sum;
}

CardOddsDialog::Cells CardOddsDialog::PrepareRoll(const CardRollOdds& odds) const
{
    // The arrays are indexed by the value of the rarity, so Legendary must stay the highest one. A
    // rarity above it would lie outside of them.
    constexpr int RarityCount = int(RarityType::Legendary) + 1;
    Cells towers[RarityCount], monsters[RarityCount];
    for (const auto& [card, probability] : odds.Probabilities) {
        const auto cell = New<MiniCardInOddsEntryConfiguration>();
        const RarityType rarity = card.GetRarity(Rules());
        cell->EntryTemplate = _cardTemplate;
        cell->CardDefinition = card;
        cell->Probability = probability;
        cell->SortingInfo
            = {card.ConfigId, rarity, card.GetDamageType(Rules()), card.Level, CardStatus::Ok, probability};
        // The card and the handle are captured by copy, because the click comes after the loop and
        // its references are gone.
        cell->OnClick = [screens = _activityManager, card] { screens->ShowCardInformationDialog(card); };
        // Whatever is not a tower is grouped with the monsters.
        auto& group = card.GetEntityType() == EntityType::Tower ? towers : monsters;
        group[int(rarity)].Add({card.ConfigId.ToString(), cell});
    }

    Cells cells;
    for (int i = RarityCount - 1; i >= 0; --i) {
        // The likelier group leads: with 0.1 for towers and 0.3 for monsters, the monsters come
        // first. Towers win a tie.
        const bool areTowersFirst = SumOf(towers[i]) >= SumOf(monsters[i]);
        if (areTowersFirst)
            AddGroup(cells, RarityType(i), EntityType::Tower, towers[i]);
        AddGroup(cells, RarityType(i), EntityType::Monster, monsters[i]);
        if (!areTowersFirst)
            AddGroup(cells, RarityType(i), EntityType::Tower, towers[i]);
    }
    return cells;
}

// The cards are taken by value, so sorting and moving them leaves the list of the caller intact.
// The copies still refer to the same cells.
void CardOddsDialog::AddGroup(Cells& cells, RarityType rarity, EntityType type, Cells cards) const
{
    // Without this, a rarity with no such cards would get a title with nothing below it.
    if (cards.IsEmpty())
        return;
    const auto title = New<MiniCardInOddsEntryConfiguration>();
    title->EntryTemplate = _rarityTitleTemplate;
    title->IsTitleEntry = true;
    title->TitleTextKey = Language::GetRarityWithEntityTypeNameKey(rarity, type);
    title->TitleEntryRarity = rarity;
    // Two cards with 0.02 and 0.03 give their title 0.05.
    title->Probability = Fix::FromDouble(SumOf(cards));
    // Cards that compare as equal keep the order that they have in the odds.
    std::stable_sort(cards.begin(), cards.end(), [](const auto& a, const auto& b) {
        return CardSorter::CompareCards(a.second->SortingInfo, b.second->SortingInfo, CardSortingMode::BestFirst) < 0;
    });
    cells.Add({"rarity_title_" + Support::ToText(rarity), title});
    for (auto& card : cards)
        cells.Add(std::move(card));
}

} // namespace Client
