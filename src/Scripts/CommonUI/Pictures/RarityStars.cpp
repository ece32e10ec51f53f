/*
 * Turns a group of stars on or off by whether the entity should show them, and sets how many are
 * lit from its rarity.
 */
#include "CommonUI/Pictures/RarityStars.h"

#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

void ShowRarityStars(
    Engine::SceneObject* stars, const GameLogic::EntityConfigId& thing, const GameLogic::LogicConfiguration& rules)
{
    if (!stars)
        return;
    const bool hasStars = rules.Inventory->ShouldShowRarityStars(thing);
    stars->SetActive(hasStars);
    // The added 1 gives a rarity of 0 one star and a rarity of 2 three.
    if (hasStars)
        QorCore::UiTools::SetChildrenActive(*stars, int(rules.Inventory->GetRarity(thing, rules)) + 1);
}

} // namespace Client
