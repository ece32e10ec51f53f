#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

class ActivityManager;
class AllianceManager;
class ConfigurationManager;

/// One of a horde's top attackers.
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

/// A horde's top attackers, without former members.
class HordeTopPlayers final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HordeTopPlayers, QorCore::QorBehaviour);

public:
    // Sorted by damage, the most first.

    void Show(const Support::List<GameLogic::DamageByPlayerData>& attackers);
    /// Names and avatars come from the known members.
    void Show(const Support::List<GameLogic::DamageByPlayerId>& attackers);

private:
    void FillEntries(const Support::List<GameLogic::DamageByPlayerData>& attackers);

    /// Those without an attacker are hidden.
    Support::List<Engine::Handle<HordeTopPlayerEntry>> _topPlayerEntries;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
