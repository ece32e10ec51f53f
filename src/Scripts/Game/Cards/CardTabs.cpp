/*
 * Sets up the tower and monster tabs from the player's progress and the duel configuration, and
 * installs the message for a tap on a disabled tab.
 */
#include "CardTabs.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/Scenes.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"

namespace Client {

void SetupCardTabs(Tabs& tabs, const GameLogic::GameProgress& progress)
{
    using enum TabType;
    Tabs::TabTypes enabledTabs {CollectionTowers};
    if (progress.PvpEnabledAndUnlocked())
        enabledTabs.Add(CollectionMonsters);
    const GameLogic::PvpConfiguration& duels = *progress.GetConfig()->Pvp;
    // The last list names the monster tab only if duels are switched off altogether; while they
    // are merely locked it is empty.
    tabs.SetupTabs({CollectionTowers, CollectionMonsters}, enabledTabs,
        duels.Enabled ? Tabs::TabTypes {} : Tabs::TabTypes {CollectionMonsters});
    // The configured level counts from 0 and the message from 1: a value of 4 is announced as
    // level 5. The number is copied, so the action doesn't hold on to the progress.
    tabs.OnDisabledTabClick = [level = duels.LevelUnlocked + 1](TabType) {
        Engine::World::Current().Scenes().Find<ActivityManager>()->ShowLightweightNotification(
            {"unlocks.on.level", std::to_string(level)});
    };
}

} // namespace Client
