/*
 * Checks that options and accounts outlast the game in which they were chosen. Each test plays two
 * walks in order: the first makes changes and ends with Die(), the second starts another game and
 * looks at what is left. Options are changed by touches but checked in the audio, the settings and
 * the language themselves. For accounts, both games sign in as the same person, so the second has
 * to ask which player to go on with.
 */
#include "Core/UserSettings.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Host/Host.h"
#include "Engine/Services/LocalServices.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Login/AccountCompareDialog.h"
#include "Game/Login/SwitchAccountsDialog.h"
#include "Game/Options/LanguagePickerDialog.h"
#include "Game/Options/OptionsActivity.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/Language/Language.h"
#include "Social/SocialLoginHelper.h"
#include "Walk.h"

using namespace Client;

TEST(Options, OutliveTheGame)
{
    PlayWalks({"Options.AreChosen", "Options.AreKept"}, {"--seasoned", "1"});
}

WALK_PART(Options, AreChosen)
{
    Reach<HomeActivity>();
    Game->Touch("Home.Options");
    Reach<OptionsActivity>();
    Game->Touch("Options.Music");
    Game->Touch("Options.Notifications");
    Game->Touch("Options.Language");
    Reach<LanguagePickerDialog>();
    // AreKept expects German, so the order of languages in the picker matters here.
    Game->TouchOne("LanguagePicker.Language", 2);
    Reach<OptionsActivity>();
    Game->Touch("Options.SupportTab");
    SavePicture("Support");
    Game->Touch("Options.Help");
    Game->Touch("Options.AboutTab");
    SavePicture("About");
    PressBackKey();
    Reach<HomeActivity>();
    // The game is paused before it is killed, so the choices have to be stored without any further
    // step in the options.
    Do([] { Engine::World::Current().Part<Engine::Host>().SetPaused(true); });
    Die();
}

WALK_PART(Options, AreKept)
{
    Reach<HomeActivity>();
    Game->Touch("Home.Options");
    Reach<OptionsActivity>();
    Do([] {
        // Music was switched off and only needs to be nearly silent, while the effects, which were
        // not touched, must still be at exactly 1.
        EXPECT_LT(QorCore::QorAudio::GetVolume(QorCore::MixerGroup::Music), 0.02f);
        EXPECT_EQ(QorCore::QorAudio::GetVolume(QorCore::MixerGroup::UiSfx), 1);
        EXPECT_FALSE(UserSettings::Settings().PushNotificationsEnabled);
        EXPECT_EQ(QorCore::Language::Current(), QorCore::LanguageType::German);
    });
    Game->Touch("Options.Language");
    Reach<LanguagePickerDialog>();
    Game->TouchOne("LanguagePicker.Language", 0);
    Reach<OptionsActivity>();
    // The same button that switched the music off must now switch it on, starting from the
    // restored state.
    Game->Touch("Options.Music");
    Do([] { EXPECT_EQ(QorCore::QorAudio::GetVolume(QorCore::MixerGroup::Music), 1); });
}

TEST(Accounts, AreChosen)
{
    PlayWalks({"Accounts.BelongToAPlayer", "Accounts.AreCompared"}, {"--seasoned", "1"});
}

namespace {

void SignIn()
{
    Engine::World& world = Engine::World::Current();
    // The account has to be set before SignIn() is called below. Its id is the same in both games,
    // which makes the second player meet the first.
    world.Part<Engine::LocalServices>().Account = {"mira", "Mira"};
    // Offers would open on the way.
    world.Part<Engine::Services>().Store = std::make_shared<Engine::Store>();
    world.Scenes().Find<SocialLoginHelper>()->SignIn();
}

} // namespace

WALK_PART(Accounts, BelongToAPlayer)
{
    Reach<HomeActivity>();
    Do(SignIn);
    Game->WaitForSeconds(2);
    // The next game starts with a new account.
    Do([] { Engine::World::Current().Part<Engine::DataFolder>().Delete("secret"); });
    Die();
}

// Tries both answers: taking the other player is cancelled and leads back to the choice, then
// keeping the current one is confirmed.
WALK_PART(Accounts, AreCompared)
{
    Reach<HomeActivity>();
    Do(SignIn);
    Reach<SwitchAccountsDialog>();
    Game->Touch("SwitchAccounts.Take");
    Reach<AccountCompareDialog>();
    Game->Touch("AccountCompare.Cancel");
    Reach<SwitchAccountsDialog>();
    Game->Touch("SwitchAccounts.Keep");
    Reach<AccountCompareDialog>();
    Game->Touch("AccountCompare.Confirm");
    Reach<HomeActivity>();
}
