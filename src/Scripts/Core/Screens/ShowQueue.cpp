#include "Core/Screens/ShowQueue.h"

#include "Core/Screens/ActivityManager.h"
#include "Core/Start/DownloadingAssetsActivity.h"
#include "Core/Start/ReconnectActivity.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Shop/ClaimBagDialog.h"

namespace Client {

void ShowQueue::BeginNext()
{
    if (!AreScreensAtRest())
        return;
    if (!IsAnythingShown()) {
        _shown = {};
        _shownScreen = nullptr;
    }
    if (!_items.empty() && MayShow()) {
        _shown = std::move(_items.front());
        _items.erase(_items.begin());
        Engine::Guarded(&_screens, Callback(_shown.Show));
        // A notice opens nothing. The next screen isn't its own.
        if (!_screens.IsOpening())
            _shown = {};
        return;
    }
    if (!_screens.IsAtHome())
        return;
    if (HasAnyForHome())
        Engine::Guarded(&_screens, [this] { ShowNextForHome(); });
    else if (std::exchange(_isLessonDue, false))
        Engine::Guarded(&_screens, [this] { _screens.ContinueLesson(*_screens.CurrentActivity()); });
}

/// What is shown while a screen opens would end up below it, and a lesson's input mask above both.
bool ShowQueue::AreScreensAtRest() const
{
    return _screens.Started() && !_screens.IsOpening() && !_screens.IsStoryAwaited();
}

/// Nothing is shown
/// - over something else from here, over a reward, or over the cards or the chest that the player is about to open;
/// - in a battle, which would go on beneath it: time that the player needs would run away unseen;
/// - in a lesson, whose next step needs the screen that is open; at home it begins anew;
/// - before the game has begun, for the start closes its screens by itself.
bool ShowQueue::MayShow() const
{
    return !IsAnythingShown() && !_screens.IsDialogOpen<ClaimBagDialog>()
        && (!_screens.IsTeaching() || _screens.IsAtHome())
        && !_screens.ExistsInStack<CardReceivingActivity, ChestOpeningActivity, BattleActivity, ReconnectActivity,
            DownloadingAssetsActivity>();
}

bool ShowQueue::IsAnythingShown() const
{
    return _shownScreen && _shownScreen->Status != ActivityStatus::Inactive;
}

void ShowQueue::OnOpened(Activity& screen)
{
    if (_shown.Show && !_shownScreen)
        _shownScreen = screen;
}

void ShowQueue::PutBackShown()
{
    if (_shown.Show && IsAnythingShown())
        _items.insert(_items.begin(), _shown);
    _shown = {};
}

void ShowQueue::DropWhatIsUntrue()
{
    const auto isUntrue = [](const Item& item) { return item.IsStillTrue && !item.IsStillTrue(); };
    std::erase_if(_items, isUntrue);
    if (isUntrue(_shown))
        _shown = {};
}

void ShowQueue::Clear()
{
    _items.clear();
    _forHome.clear();
    _shown = {};
}

void ShowQueue::ShowNextForHome()
{
    if (_forHome.empty())
        return;
    const Callback show = std::move(_forHome.back());
    _forHome.pop_back();
    show();
}

bool ShowQueue::MayBeginLessonAtHome()
{
    _isLessonDue = !_items.empty() || !_forHome.empty() || _screens.IsOpening();
    return !_isLessonDue;
}

} // namespace Client
