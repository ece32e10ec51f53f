/*
 * Blocks the player's input, shows the story of the current step and leaves the rest to the
 * story's callback.
 */
#include "Core/Tutorials/TellAndAdvance.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"

namespace Client {

void TellAndAdvance(Activity& screen, ActivityManager& screens, GameProgressManager& player)
{
    screens.BlockPlayerInput(Shade::Dark);
    screens.ShowCurrentTutorialStepStory(Engine::WhileAlive(&screen, [&screens, &player] {
        // Comes first, so that a block which the advance sets up stays in place.
        screens.AllowAllPlayerInput();
        player.AdvanceOrCompleteCurrentTutorial();
    }));
}

} // namespace Client
