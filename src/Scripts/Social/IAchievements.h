#pragma once

namespace Client {

/// Achievements that are reached step by step. There are none yet.
enum class IncrementalAchievementType {};

/// Whoever knows what the player has achieved.
class IAchievementListener {
public:
    virtual ~IAchievementListener() = default;

    /// The platform doesn't know of the lessons yet.
    virtual void OnTutorialCompleted() = 0;
};

/// What the platform shows others of the player's deeds. Before he has signed in, nothing happens.
class IAchievements {
public:
    virtual ~IAchievements() = default;

    virtual void Init(IAchievementListener& listener) = 0;
    virtual bool IsPlatformSignedIn() const = 0;

    /// Tells the listener of those that are missing.
    virtual void CompletePendingAchievements() = 0;
    virtual void CompletePlatformAchievementTutorial() = 0;
    virtual void IncrementAchievement(IncrementalAchievementType type, int amount) = 0;
    virtual void ShowAchievements() = 0;
};

} // namespace Client
