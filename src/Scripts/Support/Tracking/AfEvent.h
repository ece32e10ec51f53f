/*
 * Gives the event names for the attribution service, some fixed and some built from a tutorial or
 * a level.
 */
#pragma once

#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "Support/Text.h"

namespace Client {

/// The names of the attribution service's events.
struct AfEvent {
    static constexpr const char* CompleteRegistration = "af_complete_registration";
    static constexpr const char* Login = "af_login";
    static constexpr const char* Purchase = "af_purchase";
    static constexpr const char* JoinAlliance = "join_alliance";

    static std::string GetTutorialCompletionEvent(GameLogic::TutorialId tutorial)
    {
        // A tutorial whose text is "Battle" gives "af_tutorial_completion_battle".
        return "af_tutorial_completion_" + Support::ToLowerAscii(Support::ToText(tutorial));
    }
    /// Players count their levels from 1.
    static std::string GetLevelCompletionEvent(int index)
    {
        // Takes the index, not the level: 4 gives "af_main_level_completed_5".
        return "af_main_level_completed_" + std::to_string(index + 1);
    }
};

} // namespace Client
