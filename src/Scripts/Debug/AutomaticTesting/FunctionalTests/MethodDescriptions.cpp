/*
 * Holds a fixed table that pairs the name of each listed operation with a sentence about it, and
 * hands it out as a read-only view. The table is a compile-time constant whose two columns are
 * string views on literals, so nothing is allocated and the view stays valid for the whole run.
 * Readers get the rows in the order written here, as nothing sorts them or looks for duplicates.
 */
#include "MethodDescriptions.h"

namespace Client {

// Names are plain text that the compiler doesn't compare with the driver, so a renamed operation
// needs its row changed by hand. A dot leads into a part of the driver: "Progress.ResetProgress"
// is called as Game->Progress.ResetProgress().
static constexpr MethodDescriptionAttribute Descriptions[] = {
    {"Touch", "Touch a UI element, identified by its Action Id."},
    {"TouchOne",
        "Touch a UI element, identified by an Action Id shared with other elements and a number indicating its order "
        "in the UI."},
    {"WaitForOneElement",
        "Wait for a UI element to be enabled in the game, identified by an Action Id shared with other elements and a "
        "number indicating its order in the UI."},
    {"WaitAndTouch", "Wait for a UI element to be enabled in the game and touch it, identified by its Action Id."},
    {"WaitAndTouchOne",
        "Wait for a UI element to be enabled in the game, identified by an Action Id shared with other elements and a "
        "number indicating its order in the UI."},
    {"ScrollViewToTop", "Sets vertical ScrollRect position to top."},
    {"ScrollViewToPosition", "Sets vertical ScrollRect position to given normalized position."},
    {"ScrollInScrollView",
        "Sends drag input to a ScrollRect for how many times and with duration of each scroll, identified by its "
        "Action Id."},
    {"WaitForSeconds", "Waits for the given amount seconds."},
    {"WaitForCondition", "Waits for the given condition to be true."},
    {"DismissForcedInput", "Dismiss tutorial forced input."},
    {"Assert", "Checks for a specific condition to be true, if its false it will fail the test."},
    {"EnablePopups", "Toggles the flag that skips any popups off."},
    {"DisablePopups", "Toggles the flag that skips any popups on."},
    {"ResetDebugManagerFlags",
        "Resets all debug flags to the default values (making sure auto win is off, for example)."},
    {"Breakpoint", "Breakpoint to stop execution at."},
    {"Unsupported", "Describes a method yet to be implemented."},
    {"Config.DisableRateUsPopup", "Turn off RateUs pop up"},
    {"Progress.Donate", "Donates a game item or resource to current player progress."},
    {"Progress.LoadProgressSnapshot", "Loads a saved progress in a json file (not version portable)."},
    {"Progress.ResetProgress", "Resets the current game progress."},
    {"Progress.ChangeTime", "Advances time by the given amount."},
};

std::span<const MethodDescriptionAttribute> MethodDescriptions()
{
    // The span takes its length from the array, so a new row needs no count to be updated.
    return Descriptions;
}

} // namespace Client
