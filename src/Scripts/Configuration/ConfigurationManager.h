#pragma once

#include "Configuration/LazyResource.h"
#include "Configuration/ReaderWriter/ConfigSplitter.h"
#include "Configuration/ResourceCache.h"
#include "Engine/Core/Asset.h"
#include "Engine/Core/Event.h"

namespace Client {

class AllianceClientConfiguration;
class BattleClientConfiguration;
class CardClientConfiguration;
class InfoDialogClientData;
class LevelPreviewConfiguration;
class ProfileClientConfiguration;
class ShopClientConfiguration;
class SocialClientConfiguration;
class StoriesClientConfiguration;

/// Owns the active configuration, which is the last one from the server or the one that ships with the game. It is
/// loaded at its first use. Updates from the server are collected until they are complete and then activated by the
/// progress manager. Also gives access to the data files that define looks and sounds.
class ConfigurationManager final : public Engine::DataAsset {
    DESCRIBED_CLASS(ConfigurationManager, Engine::DataAsset);

public:
    // The active configuration. Each of these loads it if needed.

    const Networking::ClientConfig& ClientConfiguration();
    /// The same object until an update brings other rules. Hold a reference to outlive that.
    const Support::Ref<GameLogic::LogicConfiguration>& LogicConfiguration();
    std::string AbCode();
    /// Whether the server wants the log of this build without delay.
    bool FastLogsFlushEnabled();
    /// Sent with every login.
    ClientConfigAndId ActiveConfigIds();

    /// None before the first load.
    const Support::Ref<ClientConfigAndId>& ActiveConfigAndId() const { return _activeConfigAndId; }
    bool Loaded() const { return bool(_activeConfigAndId); }

    // An update from the server, which comes in parts.

    bool HasPendingConfig() const { return bool(_pendingConfigAndId); }
    std::optional<int> PendingConfigId() const;
    bool CanApplyPendingConfigUpdate() const
    {
        return HasPendingConfig() && _remainingConfigUpdates == 0 && !IsBattlePlayed;
    }
    /// Delays updates until the end of a battle, because the server replays it by the rules under which it began. Set
    /// at the start of a battle, cleared with its result and at each new session.
    bool IsBattlePlayed = false;
    /// Adds a part, after which so many are still to come. The last one may activate the update.
    void UpdatePendingConfigurations(
        const ClientConfigAndId& config, int pendingConfigurations, bool canApplyInstantly);
    /// Stores and applies the complete update.
    void ActivatePendingConfig();
    /// The same, unless the new rules lack something that the player may own. Then the update is dropped.
    void ActivatePendingConfigUnlessItWithdraws();
    /// For a new connection: the server sends an incomplete update again after the login.
    void ResetPendingConfig() { _pendingConfigAndId = nullptr; }

    /// Fires after each change of the active configuration.
    Engine::Event<> OnConfigurationUpdated;

    // Data files that ship with the game.

    Client::AllianceClientConfiguration& AllianceClientConfiguration();
    BattleClientConfiguration& BattleConfig();
    /// Loads it in the background. It is large, and all cards need it.
    Engine::Routine LoadBattleConfig();
    CardClientConfiguration& CardConfiguration();
    Client::LevelPreviewConfiguration& LevelPreviewConfiguration();
    Client::ProfileClientConfiguration& ProfileClientConfiguration();
    Client::ShopClientConfiguration& ShopClientConfiguration();
    Client::SocialClientConfiguration& SocialClientConfiguration();
    StoriesClientConfiguration& StoriesConfig();
    ResourceCache<std::string, InfoDialogClientData> InfoDialogData {"Configuration/InfoDialogData/", 15};

private:
    void EnsureLoaded();
    void LoadConfiguration();
    void InitializeAndApplyDefaultConfig();
    void ApplyConfiguration(const ClientConfigAndId& config);

    static void SaveConfiguration(const ClientConfigAndId& config);
    static void ClearCache();

    Support::Ref<ClientConfigAndId> _activeConfigAndId;
    Support::Ref<ClientConfigAndId> _pendingConfigAndId;
    /// How many notifications the server still announces for the pending one.
    int _remainingConfigUpdates = 0;

    LazyResource<Client::AllianceClientConfiguration> _allianceConfig {"Configuration/AllianceClientConfiguration"};
    LazyResource<BattleClientConfiguration> _battleConfig {"Configuration/Battle/BattleConfig"};
    LazyResource<CardClientConfiguration> _cardConfig {"Configuration/CardConfiguration"};
    LazyResource<Client::LevelPreviewConfiguration> _levelPreviewConfig {"Configuration/LevelPreviewConfiguration"};
    LazyResource<Client::ProfileClientConfiguration> _profileConfig {"Configuration/ProfileClientConfiguration"};
    LazyResource<Client::ShopClientConfiguration> _shopConfig {"Configuration/ShopClientConfiguration"};
    LazyResource<Client::SocialClientConfiguration> _socialConfig {"Configuration/SocialConfig"};
    LazyResource<StoriesClientConfiguration> _storiesConfig {"Configuration/Stories/StoriesConfig"};
};

} // namespace Client
