/*
 * Holds the active configuration and brings it up to date. The first access loads it from the
 * cache, if the same build wrote that, or else from the shipped default, which is then cached.
 * Updates arrive in pieces that are merged into a pending holder; once none remain, it is saved
 * and then merged over the active one. Both ways end in ApplyConfiguration, which replaces the
 * active holder, hands the language texts and the tracking switch on and tells the listeners. The
 * getters for looks and sounds are separate from this and read assets of their own.
 */
#include "Configuration/ConfigurationManager.h"

#include "Configuration/AllianceClientConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/LevelPreviewConfiguration.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Configuration/SocialClientConfiguration.h"
#include "Configuration/Stories/StoriesClientConfiguration.h"
#include "Core/BuildInfo.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/Gzip.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/ShippedFiles.h"
#include "GameLogic/Withdrawal.h"
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/ServerApiVersion.h"
#include "QorCore/Language/Language.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/LogEventTracker.h"

namespace Client {

using Engine::DataFolder;
using Engine::World;
using Support::GLH;
using Support::QorLog;

DESCRIBE_CLASS(ConfigurationManager) { }

namespace {

/// In the data folder: a file for each part, as a holder with that part alone.
constexpr const char* CachePath = "CachedConfigurations";
/// Shipped, and compressed.
constexpr const char* DefaultConfigurationPath = "DefaultConfiguration/combinedConfig";
// 64 << 20 is 67,108,864 bytes, the limit that is handed to Gunzip.
constexpr size_t LargestDefaultConfiguration = 64 << 20;

/// The preference with the build that wrote the cache. Other builds ignore the cache.
constexpr const char* VersionKey = "version";
// Joins three parts, as in "api_version_build". A change in any of them makes the stored value
// differ, and the cache is then ignored.
std::string VersionValue()
{
    return Support::Join(
        {Networking::ServerApiVersion::ApiVersion, std::string(BuildInfo::Version), std::string(BuildInfo::Build)},
        "_");
}

std::string CacheFile(ConfigPartId part)
{
    // The brackets make a string first; two plain character pointers couldn't be added.
    return CachePath + ("/" + Support::ToText(part));
}

Engine::PreferenceStore& Preferences()
{
    return World::Current().Part<Engine::PreferenceStore>();
}

// The cached parts and the unpacked default both pass through here, so they share one binary
// format.
ClientConfigAndId DecodeBinary(std::string_view bytes)
{
    Networking::Eva1DataStreamReader reader;
    reader.SetInput({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    return reader.Read<ClientConfigAndId>();
}

ClientConfigAndId ReadBinary(const std::string& file)
{
    const std::optional<std::string> bytes = World::Current().Part<DataFolder>().Read(file);
    if (!bytes)
        throw Engine::FileException("There is no " + file);
    return DecodeBinary(*bytes);
}

void WriteBinary(const ClientConfigAndId& config, const std::string& file)
{
    Networking::Eva1DataWriter writer;
    writer.Write(config);
    const auto bytes = writer.Written();
    World::Current().Part<DataFolder>().WriteCache(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

ClientConfigAndId ReadConfigFromReadOnlyData()
{
    try {
        const auto file = World::Current().Part<Engine::ShippedFiles>().Open(DefaultConfigurationPath);
        if (!file)
            throw Engine::FileException("There is no such file");
        // Failures of opening, unpacking and decoding all end in the handler below, which names
        // the path and keeps the cause inside.
        return DecodeBinary(Engine::Gunzip(file->Text(), LargestDefaultConfiguration));
    } catch (...) {
        throw Support::Exception(std::string("Cannot read ") + DefaultConfigurationPath, std::current_exception());
    }
}

/// Reads a configuration and logs the duration between the two texts.
template <typename Function>
ClientConfigAndId Timed(const char* beforeMilliseconds, const char* afterMilliseconds, Function read)
{
    const Engine::Clock& clock = World::Current().Clock();
    const double start = clock.RealTime();
    ClientConfigAndId config = read();
    // The clock's difference is in seconds, so 0.25 becomes 250. When the reading throws, nothing
    // is logged.
    const std::string milliseconds = Support::FormatShortest(float((clock.RealTime() - start) * 1000));
    QorLog::Info(beforeMilliseconds + milliseconds + afterMilliseconds);
    return config;
}

} // namespace

// The reference points into the active holder. ApplyConfiguration replaces that holder, so ask
// again after an update instead of keeping the reference.
const Networking::ClientConfig& ConfigurationManager::ClientConfiguration()
{
    EnsureLoaded();
    return *_activeConfigAndId->Config;
}

const Support::Ref<GameLogic::LogicConfiguration>& ConfigurationManager::LogicConfiguration()
{
    return ClientConfiguration().Logic;
}

std::string ConfigurationManager::AbCode()
{
    return ClientConfiguration().AbCode.value_or("");
}

bool ConfigurationManager::FastLogsFlushEnabled()
{
    const auto& builds = ClientConfiguration().BuildsWithFastClientLogFlush;
    // Without a list the answer is false.
    return builds && builds->Contains(std::string(BuildInfo::Build));
}

ClientConfigAndId ConfigurationManager::ActiveConfigIds()
{
    EnsureLoaded();
    return _activeConfigAndId->GetIdsOnly();
}

std::optional<int> ConfigurationManager::PendingConfigId() const
{
    return _pendingConfigAndId ? std::optional(_pendingConfigAndId->ConfigId()) : std::nullopt;
}

void ConfigurationManager::UpdatePendingConfigurations(
    const ClientConfigAndId& config, int pendingConfigurations, bool canApplyInstantly)
{
    QorLog::Info((_pendingConfigAndId ? "Updating pending config with " : "Got config update ") + config.ToString()
        + ", remaining config updates " + Support::ToText(pendingConfigurations));
    // Each piece is merged with those before it; the first finds no pending holder. With 2, 1 and
    // 0 remaining, three pieces gather here, and just the last can pass the test below.
    _pendingConfigAndId = ConfigSplitter::Merge(_pendingConfigAndId, Support::New<ClientConfigAndId>(config));
    _remainingConfigUpdates = pendingConfigurations;
    // If it can't be applied at once, the complete update stays pending until one of the two
    // activating methods is called.
    if (pendingConfigurations == 0 && canApplyInstantly)
        ActivatePendingConfig();
}

void ConfigurationManager::ActivatePendingConfig()
{
    GLH::AssertWithContext(CanApplyPendingConfigUpdate(),
        "Tried to activate pending config but conditions were not met, missing "
            + Support::ToText(_remainingConfigUpdates) + " config parts");
    // Removed first, so that an update that fails isn't tried again in every frame.
    const ClientConfigAndId config = *std::exchange(_pendingConfigAndId, nullptr);
    // Saved first, since applying it puts the language overrides into the part with everything else.
    SaveConfiguration(config);
    // If this throws, the former configuration stays active. The saved parts are tried at the next
    // start, where LoadConfiguration falls back to the default if they fail again.
    ApplyConfiguration(config);
}

// Needs a pending configuration, as the holder is dereferenced without a test.
void ConfigurationManager::ActivatePendingConfigUnlessItWithdraws()
{
    // Covers just the check. An exception from the activation itself goes on to the caller.
    try {
        // An update without this part brings no new game logic to compare, so it is activated
        // unchecked.
        if (const auto& news = _pendingConfigAndId->OtherConfig)
            GameLogic::RefuseWithdrawal(*LogicConfiguration(), *news->Logic);
    } catch (...) {
        // Dropped as a whole, so that the refused update isn't checked again; the active
        // configuration is unaffected.
        ResetPendingConfig();
        return QorLog::Exception("The configuration update is refused", std::current_exception());
    }
    ActivatePendingConfig();
}

AllianceClientConfiguration& ConfigurationManager::AllianceClientConfiguration()
{
    return *_allianceConfig.Reference();
}

BattleClientConfiguration& ConfigurationManager::BattleConfig()
{
    return *_battleConfig.Reference();
}

Engine::Routine ConfigurationManager::LoadBattleConfig()
{
    // Works on the same _battleConfig that BattleConfig() reads.
    return _battleConfig.WarmUpRoutine();
}

CardClientConfiguration& ConfigurationManager::CardConfiguration()
{
    return *_cardConfig.Reference();
}

LevelPreviewConfiguration& ConfigurationManager::LevelPreviewConfiguration()
{
    return *_levelPreviewConfig.Reference();
}

ProfileClientConfiguration& ConfigurationManager::ProfileClientConfiguration()
{
    return *_profileConfig.Reference();
}

ShopClientConfiguration& ConfigurationManager::ShopClientConfiguration()
{
    return *_shopConfig.Reference();
}

SocialClientConfiguration& ConfigurationManager::SocialClientConfiguration()
{
    return *_socialConfig.Reference();
}

StoriesClientConfiguration& ConfigurationManager::StoriesConfig()
{
    return *_storiesConfig.Reference();
}

void ConfigurationManager::EnsureLoaded()
{
    // If loading throws, the holder stays empty and the next access tries again.
    if (!_activeConfigAndId)
        LoadConfiguration();
}

void ConfigurationManager::LoadConfiguration()
{
    // Stays as constructed when the stored version differs, and the test for completeness then
    // leads to the default.
    ClientConfigAndId config;
    if (Preferences().GetString(VersionKey) == VersionValue()) {
        config = Timed("Config read from cache in ", "ms",
            [] { return ConfigSplitter::Read([](ConfigPartId part) { return ReadBinary(CacheFile(part)); }); });
    }
    if (!config.IsComplete()) {
        QorLog::Info("Cached config incomplete, falling back to default config.");
        return InitializeAndApplyDefaultConfig();
    }
    // A cache can be complete and still fail to apply. That must not stop the start, so the
    // default takes its place and replaces the cache.
    try {
        ApplyConfiguration(config);
    } catch (...) {
        QorLog::Warn("Failed to apply cached config, falling back to default config. Exception: "
            + Support::FailureText(std::current_exception()));
        InitializeAndApplyDefaultConfig();
    }
}

void ConfigurationManager::InitializeAndApplyDefaultConfig()
{
    // Read before the cache is cleared, so that a failure here leaves the cache as it was.
    // Clearing has to come before saving, as it deletes the very folder and version that saving
    // writes.
    const ClientConfigAndId config = Timed("Default config loaded in ", " ms", ReadConfigFromReadOnlyData);
    ClearCache();
    SaveConfiguration(config);
    ApplyConfiguration(config);
}

void ConfigurationManager::ApplyConfiguration(const ClientConfigAndId& config)
{
    // A new holder, so that the present one stays in force when this fails.
    const auto next = Support::New<ClientConfigAndId>();
    // An update may hold just some of the parts, so it is laid over the active ones. On the first
    // load there is nothing to start from.
    if (_activeConfigAndId)
        next->Merge(*_activeConfigAndId);
    next->Merge(config);
    next->Apply();
    // Reached only when merging and applying have succeeded.
    _activeConfigAndId = next;
    QorLog::Info("Applying " + next->ToString());

    const auto& texts = next->Config->LanguageOverrides->Overrides;
    // Also called when there are no overrides, with an empty set, so that the language is told of
    // their absence too.
    QorCore::Language::UpdateConfiguration(texts.value_or(Support::LanguageOverrides()));
    LogEventTracker::SetEnabled(next->Config->LogEventTrackerEnabled);
    // Comes last, so that listeners who ask the manager get the new configuration, with the texts
    // and the tracking switch already handed on.
    OnConfigurationUpdated.Fire();
}

/// A failure only makes the next start slower.
void ConfigurationManager::SaveConfiguration(const ClientConfigAndId& config)
{
    // Leaves both the cached parts and the stored version as they are.
    if (config.DoNotPersist)
        return;
    ConfigSplitter::Write(
        config, [](const ClientConfigAndId& holder, ConfigPartId part) { WriteBinary(holder, CacheFile(part)); });
    // Written after the parts. When ClearCache has removed the version and the writing breaks off,
    // no version is stored, and the next start ignores the fragments.
    Preferences().SetString(VersionKey, VersionValue());
}

void ConfigurationManager::ClearCache()
{
    // The last two names were used by former versions.
    Preferences().DeleteKey(VersionKey);
    Preferences().DeleteKey("config");
    const auto& folder = World::Current().Part<DataFolder>();
    // A failure is logged and not passed on, so that the default can still be saved and applied.
    // The version is already deleted, so files left behind aren't read until a save stores it
    // again.
    try {
        folder.DeleteFolder(CachePath);
        folder.Delete("CachedConfiguration");
    } catch (...) {
        QorLog::Exception("Failed to clear the cached config", std::current_exception());
    }
}

} // namespace Client
