#pragma once

#include "Engine/Core/Handle.h"

#include <functional>
#include <memory>
#include <vector>

namespace GameLogic {

class Bag;

} // namespace GameLogic

namespace Client {

class Activity;
class ActivityManager;

/// Decides when the player is shown what they haven't asked for.
///
/// Deliveries and news can come anywhere, one at a time. What a restart or a battle closes before the player is done
/// with it is shown again. Dialogs that wait until the player is at home are shown once.
class ShowQueue {
public:
    using Callback = std::function<void()>;

    struct Item {
        Callback Show;
        /// Whether the player's progress still has it. Null for what doesn't depend on that.
        std::function<bool()> IsStillTrue;
        /// Held back by VisibleProgress until the player has taken it. Null for what is no reward.
        std::shared_ptr<const GameLogic::Bag> Reward;
    };

    explicit ShowQueue(ActivityManager& screens) : _screens(screens) { }

    void Add(Item item) { _items.push_back(std::move(item)); }
    /// Whether what is added now is shown at once.
    bool IsFree() const { return _items.empty() && AreScreensAtRest() && MayShow(); }
    /// The player has taken the reward on show. Its dialog may still be open.
    void EndShown() { _shown = {}; }

    void AddForHome(Callback show) { _forHome.push_back(std::move(show)); }
    bool HasAnyForHome() const { return !_forHome.empty(); }
    /// The newest one, and no other.
    void ShowNextForHome();
    /// Only when nothing else is about to begin there. When it returns false, the lesson is continued once it may.
    bool MayBeginLessonAtHome();

    /// When the server has given another progress.
    void DropWhatIsUntrue();
    /// When another player has signed in.
    void Clear();

    // Calls of the activity manager.

    /// Each frame.
    void BeginNext();
    void OnOpened(Activity& screen);
    /// Before a new root screen closes all others.
    void PutBackShown();

private:
    bool AreScreensAtRest() const;
    bool IsAnythingShown() const;
    bool MayShow() const;

    ActivityManager& _screens;
    /// In the order in which they came.
    std::vector<Item> _items;
    std::vector<Callback> _forHome;
    /// The last one that began, empty once it is taken, and the screen or dialog that it opened.
    Item _shown;
    Engine::Handle<Activity> _shownScreen;
    bool _isLessonDue = false;
};

} // namespace Client
