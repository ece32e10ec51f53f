/*
 * Fills one grid cell from its configuration. The chance is written in both kinds of cell, and
 * IsTitleEntry then decides which other parts are touched, as a template need not have them all.
 */
#include "MiniCardInOddsEntry.h"

#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace Support;

DESCRIBE_CLASS(MiniCardInOddsEntry)
{
    describe.Field("chance", &MiniCardInOddsEntry::_probability)
        .Field("card", &MiniCardInOddsEntry::_card)
        .Field("title", &MiniCardInOddsEntry::_title)
        .Field("stars", &MiniCardInOddsEntry::_rarityStars);
}

void MiniCardInOddsEntry::SetConfiguration(const Ref<MiniCardInOddsEntryConfiguration>& config)
{
    _probability->SetLiteralText(Language::FormattedPercentage(config->Probability.Float(), 2));
    if (config->IsTitleEntry) {
        _title->SetKey(config->TitleTextKey);
        // Rarity value 0 still asks for one star, value 2 for three.
        QorCore::UiTools::SetChildrenActive(*_rarityStars, int(config->TitleEntryRarity) + 1);
    } else {
        _card->Init(config->CardDefinition, config->OnClick);
    }
}

} // namespace Client
