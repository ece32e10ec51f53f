#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

class ActivityManager;
class AllianceManager;
class ConfigurationManager;

/// Somebody who did much to a horde.
class HordeTopPlayerEntry final : public Engine::Component {
    DESCRIBED_CLASS(HordeTopPlayerEntry, Engine::Component);

public:
    void Initialize(const GameLogic::PlayerData& player, int damage, ConfigurationManager& configurationManager,
        std::function<void()> onClick);

private:
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _damage;
    Engine::Handle<QorButton> _button;
};

/// Those who did most to it, as far as they are still in the player's alliance.
class HordeTopPlayers final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HordeTopPlayers, QorCore::QorBehaviour);

public:
    // The most damage first.

    void Show(const Support::List<GameLogic::DamageByPlayerData>& attackers);
    /// With the names and faces by which the player knows them.
    void Show(const Support::List<GameLogic::DamageByPlayerId>& attackers);

protected:
    void OnWake() override;

private:
    struct Attacker {
        Support::BsonObjectId Id;
        int Damage;
        /// Null for somebody who looks as the player knows him.
        Support::Ref<GameLogic::PlayerData> Look;
    };

    void Show(std::vector<Attacker> attackers);
    void FillEntries();

    /// As many of them show somebody as there are attackers.
    Support::List<Engine::Handle<HordeTopPlayerEntry>> _topPlayerEntries;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    std::vector<Attacker> _attackers;
};

} // namespace Client
