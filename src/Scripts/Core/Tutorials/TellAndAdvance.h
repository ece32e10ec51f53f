#pragma once

namespace Client {

class Activity;
class ActivityManager;
class GameProgressManager;

/// For a screen: the king or the witch says something about the lesson's step, and when the player has read it the
/// lesson goes on.
void TellAndAdvance(Activity& screen, ActivityManager& screens, GameProgressManager& player);

} // namespace Client
