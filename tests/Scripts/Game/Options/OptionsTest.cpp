/*
 * Drives the options screens by tapping their texts. One test follows the links, first without any
 * addresses and then with made-up ones written into the running configuration. The other switches
 * volumes and compares three things after each tap: the stored setting, the mixer and the place of
 * the button's content.
 */
#include "CommonUI/ActionIds.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/UserSettings.h"
#include "Engine/Host/Host.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Audio/QorAudio.h"
#include "Scripts/Game/ShownScreen.h"

#include <gmock/gmock.h>

using namespace Client;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(Options, OpenOurPagesOrSayThatThereAreNone)
{
    ShownScreen options("levelsWon=24", "Support", "OpenedOptions");
    // This refers to the platform's own list, so it also shows the addresses that later taps add.
    const auto& opened = options.Part<Engine::Host>().Platform().OpenedAddresses;
    options.Tap("Get help");
    options.Rest(0.3);
    EXPECT_THAT(options.Read("Canvas"), HasSubstr("Nobody has written this page yet."));
    EXPECT_TRUE(opened.IsEmpty());

    GameLogic::LegalConfiguration& legal
        = *options.Scenes().Find<GameProgressManager>()->CurrentProgress().GetConfig()->Legal;
    legal.SupportPageUrl = "https://a/help";
    legal.DeleteAccountPageUrl = "https://a/farewell";
    legal.Localized()->TermsOfServiceUrl = "https://a/terms";
    legal.Localized()->PrivacyPolicyUrl = "https://a/privacy";
    legal.LegalUrlPostFixForCacheBusting = "?7";
    // Five taps give four addresses, because "About" opens none itself.
    for (const char* text : {"Get help", "Delete account", "About", "Terms of service", "Privacy policy"}) {
        options.Tap(text);
        options.Rest(0.3);
    }
    EXPECT_THAT(
        opened, ElementsAre("https://a/help?7", "https://a/farewell?7", "https://a/terms?7", "https://a/privacy?7"));
}

TEST(Options, SwitchVolumesBetweenOffAndFull)
{
    using QorCore::MixerGroup;
    ShownScreen options("levelsWon=24", "About", "OpenedOptions");
    // Starting between off and full shows that a tap on any audible volume leads to 0, not to 1.
    // The next two taps then give 1 and 0.
    UserSettings::Settings().MusicVolume = 0.3f;
    options.Tap("Settings");
    options.Rest(0.2);
    const Engine::SceneObject& music = UniqueActionId::GetAt("Options.Music")->Object().Child(0);
    const Engine::Vector3 place = music.LocalPosition();
    for (const float expected : {0.0f, 1.0f, 0.0f}) {
        options.Tap("Settings");
        options.Rest(0.2);
        options.Tap("Music");
        options.Rest(0.2);
        EXPECT_EQ(music.LocalPosition(), place);
        EXPECT_EQ(UserSettings::Settings().MusicVolume, expected);
        // The setting has to match exactly, the mixer only within 0.02.
        EXPECT_NEAR(QorCore::QorAudio::GetVolume(MixerGroup::Music), expected, 0.02f);
    }
    EXPECT_EQ(UserSettings::Settings().UiSfxVolume, 1);
    options.Tap("Battle sounds");
    options.Rest(0.2);
    EXPECT_EQ(UserSettings::Settings().BattleSfxVolume, 0);
    EXPECT_NEAR(QorCore::QorAudio::GetVolume(MixerGroup::BattleSfx), 0, 0.02f);
}
