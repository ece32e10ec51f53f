#pragma once

namespace Client {

/// Achievements that are reached step by step. There are none yet.
enum class IncrementalAchievementType {};

/// Learns which achievements the platform lacks.
class IAchievementListener {
public:
    virtual ~IAchievementListener() = default;

    /// The achievement for the lessons is missing.
    virtual void OnTutorialCompleted() = 0;
};

/// The player's achievements on the platform. Before the sign-in, all operations do nothing.
class IAchievements {
public:
    virtual ~IAchievements() = default;

    virtual void Init(IAchievementListener& listener) = 0;
    virtual bool IsPlatformSignedIn() const = 0;

    /// Reports the missing ones to the listener.
    virtual void CompletePendingAchievements() = 0;
    virtual void CompletePlatformAchievementTutorial() = 0;
    virtual void IncrementAchievement(IncrementalAchievementType type, int amount) = 0;
    virtual void ShowAchievements() = 0;
};

} // namespace Client
