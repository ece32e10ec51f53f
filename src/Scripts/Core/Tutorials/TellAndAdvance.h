#pragma once

namespace Client {

class Activity;
class ActivityManager;
class GameProgressManager;

/// Shows the story of the lesson's current step with all input blocked, then advances the lesson.
void TellAndAdvance(Activity& screen, ActivityManager& screens, GameProgressManager& player);

} // namespace Client
