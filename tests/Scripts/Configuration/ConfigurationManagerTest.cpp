/*
 * Runs the configuration manager on a data folder that outlives single starts of the game, so that
 * a second Start on the same folder finds the cache and preferences that the first one left.
 * Starts without the shipped content show what the cache alone can do. A Start must be gone before
 * the next one opens its folder, because its destructor saves the preferences.
 */
#include "Configuration/ConfigurationManager.h"

#include "Configuration/ReaderWriter/ConfigReaderWriter.h"
#include "Engine/Files/BadDisks.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Settings.h"
#include "Engine/TestWorld.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Language/Language.h"
#include "QorCore/LogRecorder.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace Client;
using Engine::DataFolder;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

// Follows the Linux link to the running executable, so the result doesn't depend on the working
// directory.
fs::path BuiltContent()
{
    return fs::read_symlink("/proc/self/exe").parent_path() / "content";
}

/// Starts the game on a device with these data, with or without the files that it ships with.
class Start {
public:
    explicit Start(const DataFolder& data, bool hasContent = true)
    {
        auto& settings = World.Part<Engine::Settings>();
        settings.DataPath = data.Path();
        settings.ContentFolders = {hasContent ? BuiltContent() : data.Path()};
        World.UseContent();
        // Subscribed before anything asks for the configuration, so the count includes the first
        // load.
        Manager->OnConfigurationUpdated.Subscribe([this] { ++Updates; });
    }
    ~Start() { World.Part<Engine::PreferenceStore>().Save(); }

    // The first call makes the manager load, and this is where a start without usable files
    // throws. A configuration without rules gives 0.
    int ConfigId() { return Manager->ClientConfiguration().Logic ? Manager->ActiveConfigAndId()->ConfigId() : 0; }

    QorCore::LogRecorder Log;
    Engine::TestWorld World;
    Engine::Handle<ConfigurationManager> Manager = World.Resources().Own(std::make_unique<ConfigurationManager>());
    int Updates = 0;
};

// Makes an update with one English text and no other part; the hash serves as the id of the texts.
ClientConfigAndId Texts(const std::string& key, const std::string& text, int hash)
{
    ClientConfigAndId config;
    config.LanguageOverridesConfig = Support::New<Networking::LanguageOverridesConfiguration>();
    config.LanguageOverridesConfig->Overrides.emplace().Add("English", {.OverrideEntries = {{key, text}}});
    config.LanguageOverridesConfigId = hash;
    return config;
}

template <typename Trouble> void ExpectStartDespite(int id)
{
    const DataFolder data("");
    Start start(data);
    // The trouble begins after the start but before the first load, so it meets the writing of the
    // cache. Being declared last, it is destroyed before the Start saves its preferences.
    const Trouble trouble(data.Path());
    EXPECT_EQ(start.ConfigId(), id);
    EXPECT_THAT(start.Log.Take(), HasSubstr("Failed to write config part other"));
    // The preferences log errors, too.
    start.World.TakeErrors();
}

} // namespace

// Each case fills the cache, prepares it, and then starts three times: without content to see
// whether the cache suffices, with content to repair it, and without again to prove the repair.
TEST(ConfigurationManager, StartsWithWhateverIsLeftOfItsCache)
{
    const auto cached
        = [](const DataFolder& data, const char* part) { return data.Path() / "CachedConfigurations" / part; };
    struct Case {
        const char* Name;
        std::function<void(const DataFolder&)> Prepare;
        bool NeedsDefault;
    };
    // One bad part is enough to make the whole cache useless, and so is a version that differs
    // from the game's.
    const Case cases[] = {
        {"good cache", [](const DataFolder&) {}, false},
        {"no cache", [](const DataFolder& data) { data.DeleteFolder("CachedConfigurations"); }, true},
        {"part missing", [&](const DataFolder& data) { fs::remove(cached(data, "languageOverrides")); }, true},
        {"part cut short", [&](const DataFolder& data) { fs::resize_file(cached(data, "other"), 20'000); }, true},
        {"other version",
            [](const DataFolder& data) {
                // The first Start has ended by now, or its destructor would save over this
                // version.
                Engine::PreferenceStore preferences(data);
                preferences.SetString("version", "v3.2_1.0.0_75");
                preferences.Save();
            },
            true},
    };
    int id = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        const DataFolder data("");
        {
            Start first(data);
            id = first.ConfigId();
            EXPECT_EQ(first.Updates, 1);
            EXPECT_EQ(first.Log.Take(), "");
        }
        c.Prepare(data);
        {
            Start withoutContent(data, false);
            if (c.NeedsDefault)
                EXPECT_THROW(withoutContent.ConfigId(), Support::Exception);
            else
                EXPECT_EQ(withoutContent.ConfigId(), id);
        }
        EXPECT_EQ(Start(data).ConfigId(), id);
        EXPECT_EQ(Start(data, false).ConfigId(), id) << "The cache is whole again";
    }

    ExpectStartDespite<Engine::FullDisk>(id);
    ExpectStartDespite<Engine::ReadOnlyFolder>(id);
}

// A call with 1 as its second argument leaves the update incomplete, and one with 0 completes it.
// The last argument is true for the call that begins an update and false for the one that
// continues it.
TEST(ConfigurationManager, PutsAnUpdateInForceOnceItIsComplete)
{
    using QorCore::Language;
    const DataFolder data("");
    {
        Start game(data);
        ConfigurationManager& manager = *game.Manager;
        const int id = game.ConfigId();
        const auto rules = manager.LogicConfiguration();
        EXPECT_THROW(manager.ActivatePendingConfig(), Support::GameLogicException);

        manager.UpdatePendingConfigurations(Texts("a", "lost", 1), 1, true);
        EXPECT_FALSE(manager.CanApplyPendingConfigUpdate());
        EXPECT_THROW(manager.ActivatePendingConfig(), Support::GameLogicException);
        manager.ResetPendingConfig();

        manager.UpdatePendingConfigurations(Texts("a", "old", 1), 1, true);
        // The later part replaces the earlier one of its kind, so "new" with id 2 wins over "old"
        // with id 1.
        manager.UpdatePendingConfigurations(Texts("a", "new", 2), 0, false);
        EXPECT_EQ(manager.PendingConfigId(), 2);
        // A battle holds back even a complete update, and the end of the battle doesn't put it in
        // force by itself.
        manager.IsBattlePlayed = true;
        EXPECT_FALSE(manager.CanApplyPendingConfigUpdate());
        manager.IsBattlePlayed = false;
        EXPECT_EQ(game.ConfigId(), id);
        manager.ActivatePendingConfig();
        EXPECT_FALSE(manager.HasPendingConfig());
        EXPECT_NE(game.ConfigId(), id);
        // One for the first load and one for the activation; parts that merely arrive don't count.
        EXPECT_EQ(game.Updates, 2);
        EXPECT_EQ(manager.LogicConfiguration(), rules) << "Others recognise the rules by their identity";
        EXPECT_EQ(Language::GetText("a"), "new");

        // Each part has a file of its own.
        ClientConfigAndId all = Texts("a", "new", 2);
        all.OtherConfig = manager.ActiveConfigAndId()->OtherConfig;
        all.OtherConfig->LanguageOverrides = nullptr;
        manager.UpdatePendingConfigurations(all, 0, true);
        EXPECT_EQ(data.Read("CachedConfigurations/other")->find("overrideEntries"), std::string::npos);

        // An update that can't be applied isn't tried again, and the present configuration stays.
        ClientConfigAndId broken;
        broken.OtherConfig = Support::New<Networking::ClientConfig>();
        broken.DoNotPersist = true;
        // The empty ClientConfig fails as soon as the update is complete, without any call to
        // ActivatePendingConfig.
        EXPECT_THROW(manager.UpdatePendingConfigurations(broken, 0, true), Support::NullReferenceException);
        EXPECT_FALSE(manager.HasPendingConfig());
        EXPECT_EQ(manager.LogicConfiguration(), rules);
    }
    Start next(data, false);
    EXPECT_EQ(next.Manager->ActiveConfigIds().LanguageOverridesConfigId, 2);
    EXPECT_EQ(Language::GetText("a"), "new");
    EXPECT_EQ(next.Log.Take(), "");
}

TEST(ConfigReaderWriter, KeepsTheConfigurationAsText)
{
    const DataFolder data("");
    Start game(data);
    const ClientConfigAndId shipped = game.Manager->ActiveConfigIds();
    const auto config = Support::Ref(game.Manager->ActiveConfigAndId()->Config);
    ConfigReaderWriter::WriteConfig(config, data.Path());
    // Texts are a part of their own on disk, but writing must leave them in the object it was
    // given.
    EXPECT_TRUE(config->LanguageOverrides);
    EXPECT_EQ(ConfigReaderWriter::ReadConfigAndId(data.Path()).ConfigId(), shipped.ConfigId());
    EXPECT_TRUE(ConfigReaderWriter::ReadConfig(data.Path())->EventProcessor.Enabled);
    const ClientConfigAndId texts = ConfigReaderWriter::ReadConfigAndId(data.Path(), {ConfigPartId::languageOverrides});
    EXPECT_FALSE(texts.HasPart(ConfigPartId::other));
    EXPECT_EQ(game.Log.Take(), "");
}
