#include "HordeTopPlayers.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Support::Ref;

DESCRIBE_CLASS(HordeTopPlayerEntry)
{
    describe.Field("avatar", &HordeTopPlayerEntry::_avatar)
        .Field("name", &HordeTopPlayerEntry::_name)
        .Field("damage", &HordeTopPlayerEntry::_damage)
        .Field("button", &HordeTopPlayerEntry::_button);
}

DESCRIBE_CLASS(HordeTopPlayers)
{
    describe.Field("entries", &HordeTopPlayers::_topPlayerEntries)
        .Inject("activityManager", &HordeTopPlayers::_activityManager)
        .Inject("allianceManager", &HordeTopPlayers::_allianceManager)
        .Inject("configurationManager", &HordeTopPlayers::_configurationManager);
}

void HordeTopPlayerEntry::Initialize(
    const PlayerData& player, int damage, ConfigurationManager& configurationManager, std::function<void()> onClick)
{
    configurationManager.ProfileClientConfiguration().ShowPlayer(player.AvatarId, player.Name, *_avatar, *_name);
    _damage->SetNumber(damage);
    _button->OnClick = std::move(onClick);
}

void HordeTopPlayers::OnWake()
{
    QorBehaviour::OnWake();
    // The attackers may be known before the members are.
    _allianceManager->OnAllianceMembersUpdated.Subscribe(
        Engine::WhileAlive(this, [this](const auto&) { FillEntries(); }));
}

void HordeTopPlayers::Show(const Support::List<DamageByPlayerData>& attackers)
{
    std::vector<Attacker> known;
    for (const auto& [player, damage] : attackers) {
        if (player)
            known.push_back({player->Id, damage, player});
    }
    Show(std::move(known));
}

void HordeTopPlayers::Show(const Support::List<DamageByPlayerId>& attackers)
{
    std::vector<Attacker> known;
    for (const auto& [player, damage] : attackers)
        known.push_back({player, damage, nullptr});
    Show(std::move(known));
}

void HordeTopPlayers::Show(std::vector<Attacker> attackers)
{
    EnsureInjection();
    _attackers = std::move(attackers);
    FillEntries();
    // An attacker may have joined after the last update of the members.
    const auto isUnknown
        = [this](const Attacker& attacker) { return !_allianceManager->TryGetMemberFromId(attacker.Id); };
    if (std::any_of(_attackers.begin(), _attackers.end(), isUnknown))
        _allianceManager->GetMembersForCurrentAlliance([](const auto&) {});
}

void HordeTopPlayers::FillEntries()
{
    int shown = 0;
    for (const auto& [id, damage, look] : _attackers) {
        const Ref<AllianceMember> member = _allianceManager->TryGetMemberFromId(id);
        if (!member || shown == _topPlayerEntries.Count())
            continue;
        const auto showMember = [this, member] {
            if (const auto& alliance = _allianceManager->CurrentAlliance)
                _activityManager->ShowAllianceMemberDialog(
                    member, alliance, _configurationManager->AllianceClientConfiguration());
        };
        HordeTopPlayerEntry& entry = *_topPlayerEntries[shown++];
        entry.Object().SetActive(true);
        entry.Initialize(look ? *look : *member, damage, *_configurationManager, showMember);
    }
    for (int i = shown; i < _topPlayerEntries.Count(); ++i)
        _topPlayerEntries[i]->Object().SetActive(false);
}

} // namespace Client
