/*
 * Lets a test wait for a screen or dialog and close it. Both kinds of wrapper hand their own
 * IsActive to the driver's WaitForCondition, with a description that a timeout then puts in its
 * message.
 */
#include "ActivityWrapper.h"

namespace Client {

static void WaitUntil(
    GameWrapper& game, const NestedWrapper& wrapper, const std::string& name, std::source_location where)
{
    game.WaitForCondition([&wrapper] { return wrapper.IsActive(); }, "WaitUntilActive(" + name + ")", where);
}

void ActivityWrapper::WaitUntilActive(Where where)
{
    WaitUntil(Game, *this, Activity(), where);
}

void ActivityWrapper::Close(Where where)
{
    Game.Touch("Activity.Close", where);
}

void DialogWrapper::WaitUntilActive(Where where)
{
    WaitUntil(Game, *this, Dialog(), where);
}

void DialogWrapper::Close(Where where)
{
    WaitUntilActive(where);
    Game.Fail("Trying to close dialog while not in dialog activity.", where);
}

} // namespace Client
