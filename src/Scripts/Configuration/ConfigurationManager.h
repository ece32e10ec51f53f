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

/// Owns the configuration that is in force: the one that the server sent last, or the one that ships with the game. It
/// is loaded when it is first read. What the server sends while the game runs is collected until it is complete and
/// somebody activates it. What the things of the game look and sound like ships with it and is found here, too.
class ConfigurationManager final : public Engine::DataAsset {
    DESCRIBED_CLASS(ConfigurationManager, Engine::DataAsset);

public:
    // The configuration in force. Each of these loads it if need be.

    const Networking::ClientConfig& ClientConfiguration();
    /// The same object until an update brings other rules. Whoever must outlive that holds a reference.
    const Support::Ref<GameLogic::LogicConfiguration>& LogicConfiguration();
    std::string AbCode();
    /// Whether the server wants to see soon what this build logs.
    bool FastLogsFlushEnabled();
    /// What the server is told at every login.
    ClientConfigAndId ActiveConfigIds();

    /// None before the first load.
    const Support::Ref<ClientConfigAndId>& ActiveConfigAndId() const { return _activeConfigAndId; }
    bool Loaded() const { return bool(_activeConfigAndId); }

    // An update from the server, which comes in parts.

    bool HasPendingConfig() const { return _pendingConfigAndId.has_value(); }
    std::optional<int> PendingConfigId() const;
    bool CanApplyPendingConfigUpdate() const
    {
        return HasPendingConfig() && _remainingConfigUpdates == 0 && !IsBattlePlayed;
    }
    /// An update waits for the end of a battle: the server fights it again, by the rules under which it began. Whoever
    /// starts a battle sets this, and clears it with the battle's result and at each new session.
    bool IsBattlePlayed = false;
    /// Takes a part, of which so many are still to come. The last one activates the update if it may.
    void UpdatePendingConfigurations(
        const ClientConfigAndId& config, int pendingConfigurations, bool canApplyInstantly);
    /// Puts the complete update in force and stores it.
    void ActivatePendingConfig();
    /// The same for a player who plays by the present rules. Where the new ones lack what he may have, those stay, also
    /// after the next start.
    void ActivatePendingConfigUnlessItWithdraws();
    /// A new connection begins: what the last one didn't complete, the next login brings again.
    void ResetPendingConfig() { _pendingConfigAndId.reset(); }

    /// Another configuration is in force.
    Engine::Event<> OnConfigurationUpdated;

    // What ships with the game.

    Client::AllianceClientConfiguration& AllianceClientConfiguration();
    BattleClientConfiguration& BattleConfig();
    /// It is large, and whoever shows a card needs it: loads it ahead without holding up the game.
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
    std::optional<ClientConfigAndId> _pendingConfigAndId;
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
