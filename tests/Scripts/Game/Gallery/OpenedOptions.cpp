/*
 * Shows a page of the options, or one of three dialogs about two accounts, with fixed data. The
 * player's name is written into the current progress first, then the home screen starts and its
 * callback opens the chosen page. The dialogs get a made-up second account from Other and lie
 * directly above the home screen, while the remaining pages go through the options screen.
 */
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Options/OptionsActivity.h"
#include "Game/Options/OptionsViewController.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "Networking/Messages/AccountMessages.h"
#include "Support/Enum.h"

namespace Client {

// The last three are dialogs and never start the options screen.
DEFINE_ENUM(OptionsPage, Settings, Support, About, Languages, Accounts, KeepThis, TakeOther);

/// Opens the options for the offline player on its object, or asks which of two accounts to keep.
class OpenedOptions final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OpenedOptions, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        // The progress is handed out as constant, hence the cast. The name has to be set before
        // the home screen starts, so that each screen finds it already there.
        GameLogic::ProfileState& profile
            = *const_cast<GameLogic::GameProgress&>(_gameProgressManager->CurrentProgress()).ProfileState;
        profile.Name = GameLogic::PlayerName(_name);
        _activityManager->InitializeOverlay();
        _activityManager->StartActivityAsync<HomeActivity>(nullptr, [this](HomeActivity&) { Open(); });
    }

private:
    void Open() const
    {
        // The choices in these dialogs get empty callbacks, so nothing happens to either account.
        // Each branch returns before the options could open.
        if (_page == OptionsPage::Accounts)
            return _activityManager->ShowSwitchAccountsDialog(
                Other(), [] {}, [] {});
        if (_page == OptionsPage::KeepThis)
            return _activityManager->ShowReplaceCloudAccountWithCurrentDialog(Other(), [] {});
        if (_page == OptionsPage::TakeOther)
            return _activityManager->ShowReplaceCurrentAccountWithCloudDialog(Other(), [] {});
        // The tabs are searched below the controller's object rather than in the whole scene, and
        // only once the screen exists. Settings matches no branch and leaves the tab with which
        // the screen opens.
        _activityManager->StartActivityAsync<OptionsActivity>(nullptr, [this](OptionsActivity& options) {
            Tabs& tabs
                = *Engine::World::Current().Scenes().Find<OptionsViewController>()->Object().GetInChildren<Tabs>();
            if (_page == OptionsPage::Support)
                tabs.SwitchTab(TabType::OptionsSupport);
            else if (_page == OptionsPage::About)
                tabs.SwitchTab(TabType::OptionsAbout);
            else if (_page == OptionsPage::Languages)
                options.OnLanguagePickerButtonPressed();
        });
    }

    // Name and gold come from the fields and can differ between scenes; the rest is the same for
    // all three dialogs.
    Networking::AccountOverview Other() const
    {
        Networking::AccountOverview other;
        other.Name = GameLogic::PlayerName(_otherName);
        other.AvatarId = GameLogic::AvatarConfigId("bear");
        other.Gems = 2140;
        other.Gold = _otherGold;
        other.FuseCoins = 1205;
        other.MainLevelIndex = 60;
        return other;
    }

    OptionsPage _page {};
    std::string _name = "Mira";
    std::string _otherName = "Otto the Slow";
    int _otherGold = 85120;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

// Makes the page, both names and the other account's gold adjustable from outside the code. The
// managers are injected and must be there before OnStart uses them.
DESCRIBE_CLASS(OpenedOptions)
{
    describe.Field("shows", &OpenedOptions::_page)
        .Field("player", &OpenedOptions::_name)
        .Field("other", &OpenedOptions::_otherName)
        .Field("otherGold", &OpenedOptions::_otherGold)
        .Inject("activityManager", &OpenedOptions::_activityManager)
        .Inject("gameProgressManager", &OpenedOptions::_gameProgressManager);
}

} // namespace Client
