/*
 * Checks how the settings travel between the settings object and one JSON text in the preference
 * store. The settings are read at their first use, so each case fills the store of a fresh world
 * before it asks for them.
 */
#include "Core/UserSettings.h"

#include "Engine/Files/PreferenceStore.h"
#include "Engine/TestWorld.h"
#include "QorCore/LogRecorder.h"
#include "Support/Json/JsonInfo.h"

using namespace Client;
using Support::LanguageType;

namespace {

/// Converts to a field of any type.
struct AnyField {
    // Has no body, because it is named only inside a requires expression, which is never
    // evaluated.
    template <typename T> operator T() const;
};

// Counts the members of an aggregate by trying ever longer initializer lists. With two members,
// lists of one and two AnyField compile and a list of three doesn't, so the recursion stops with
// two Fields.
template <typename T, typename... Fields> constexpr int FieldCount()
{
    if constexpr (requires { T {Fields()..., AnyField()}; })
        return FieldCount<T, Fields..., AnyField>();
    else
        return sizeof...(Fields);
}

} // namespace

TEST(UserSettings, AreAllStored)
{
    EXPECT_EQ(Support::JsonInfoOf<SettingsObject>().Fields.Count(), FieldCount<SettingsObject>())
        << "A setting without its line in UserSettings.cpp is forgotten when the game ends";
}

TEST(UserSettings, BeginsWithWhatIsStored)
{
    struct Case {
        const char* Stored;
        float Volume;
        bool IsDamaged = false;
    };
    // An empty text gives the defaults, with a volume of 1. "{}" counts as stored, so its missing
    // volume becomes 0. Damaged texts fall back to the defaults and leave something in the log.
    const Case cases[] = {
        {"", 1},
        {"{}", 0},
        {R"({"musicVolume": 0.5, "gameLanguage": "English"})", 0.5},
        {R"({"musicVolume": 0.5, "gameLanguage": "Klingon"})", 0.5},
        {R"({"musicVolume": 0.5, "gameLanguage": "Arabic"})", 0.5},
        {R"({"musicVolume": 0.5)", 1, true},
        {R"({"musicVolume": "loud"})", 1, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Stored);
        QorCore::LogRecorder log;
        Engine::TestWorld world;
        world.Part<Engine::PreferenceStore>().SetString("user_settings_v2", c.Stored);
        const SettingsObject& settings = UserSettings::Settings();
        EXPECT_EQ(settings.MusicVolume, c.Volume);
        // No text mentions the notifications, so they are off wherever a text could be read and on
        // where the defaults apply, which a volume of 1 marks.
        EXPECT_EQ(settings.PushNotificationsEnabled, c.Volume == 1);
        EXPECT_EQ(settings.GameLanguage, LanguageType::English) << "There is no other one yet";
        EXPECT_EQ(log.Take().empty(), !c.IsDamaged);
    }
}

TEST(UserSettings, StoresWhatWasSetWhenItIsSaved)
{
    Engine::TestWorld world;
    auto& preferences = world.Part<Engine::PreferenceStore>();
    UserSettings::Save();
    EXPECT_FALSE(preferences.HasKey("user_settings_v2")) << "Nothing was read yet";

    UserSettings::Settings().MusicVolume = 0;
    UserSettings::Settings().GameLanguage = LanguageType::Russian;
    UserSettings::PurchaseFlowData().Start("flow", GameLogic::ProductDefinitionId("gems"));
    // This ban ended long ago and is removed before saving; the next one lies far in the future
    // and stays.
    UserSettings::AllianceBans().Add({3, 5});
    UserSettings::AllianceBans().Add({4, 1'000'000'000'000});
    UserSettings::RemoveExpiredAllianceBans();
    UserSettings::Save();
    // The music volume of 0 is left out of the text, which loses nothing, since a missing volume
    // is read as 0.
    EXPECT_EQ(preferences.GetString("user_settings_v2"),
        R"({"uiSfxVolume":1.0,"battleSfxVolume":1.0,"pushNotificationsEnabled":true,"gameLanguage":"Russian",)"
        R"("purchaseFlowData":{"id":"flow","productId":"gems"},)"
        R"("allianceBans":[{"allianceId":4,"banExpirationTime":1000000000000}]})");
}
