/*
 * Fills a fixed row of cards with the monsters of a battle. Initialize() first merges equal
 * monsters, then fills or hides the cards, and last adjusts the spacing to the number of cards
 * shown.
 */
#include "MonstersInfoPanel.h"

#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MonstersInfoPanel)
{
    describe.Field("cards", &MonstersInfoPanel::_cards).Field("row", &MonstersInfoPanel::_row);
}

void MonstersInfoPanel::Initialize(
    const Monsters& monsters, const std::function<void(const MonsterDefinition&)>& onCardClick, bool isPve)
{
    const Monsters shown = NormalizeMonsters(monsters);
    for (int i = 0; i < _cards.Count(); ++i) {
        _cards[i]->Object().SetActive(i < shown.Count());
        if (i < shown.Count()) {
            // Holds its own Ref to the monster, because the merged list ends with this method and
            // a tap comes later.
            const auto onClick = [onCardClick, monster = shown[i]] { onCardClick(*monster); };
            _cards[i]->Init(shown[i]->ToCardDefinition(), onClick, nullptr, std::nullopt, {.IsPve = isPve});
        }
    }
    CloseRanks(std::min(shown.Count(), _cards.Count()));
}

void MonstersInfoPanel::CloseRanks(int count) const
{
    constexpr float UsualSpacing = 12;
    // A single card has no gap, and count - 1 would make the divisor below zero.
    if (count < 2)
        return;
    // For a row 500 wide, 5 cards of 110 leave -50, so the spacing is -50 / 4 = -12.5 and the
    // cards overlap. 3 cards leave 170, or 85 per gap, which is cut to the usual 12.
    const float free = Engine::Rectangle::Of(_row->Object())->Area().Size.X
        - float(count) * _cards.First()->Rectangle().Area().Size.X;
    _row->SetSpacing(std::min(UsualSpacing, free / float(count - 1)));
}

MonstersInfoPanel::Monsters MonstersInfoPanel::NormalizeMonsters(const Monsters& monsters)
{
    Monsters result;
    for (const Ref<MonsterDefinition>& monster : monsters) {
        const auto same = std::find_if(result.begin(), result.end(), [&](const Ref<MonsterDefinition>& kept) {
            // Health is part of the comparison, so monsters with one id but different health keep
            // separate cards. Amounts of 5 and 3 merge into 8, in the place of the first.
            return kept->Id == monster->Id && kept->Health == monster->Health;
        });
        if (same == result.end())
            result.Add(monster);
        else
            *same = (*same)->WithAddedAmount(monster->Amount);
    }
    return result;
}

} // namespace Client
