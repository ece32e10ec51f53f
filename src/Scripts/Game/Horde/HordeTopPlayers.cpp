/*
 * Fills a fixed row of entries with a horde's attackers, in the order given. Both forms of Show
 * draw at once from the members already known, and can draw again when a newly requested member
 * list arrives. Both end in FillEntries, which leaves out attackers who aren't found among the
 * alliance's members.
 */
#include "HordeTopPlayers.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Support/GLH.h"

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

void HordeTopPlayers::Show(const Support::List<DamageByPlayerId>& attackers)
{
    // Show may be called before the managers are injected, and the code below needs them.
    EnsureInjection();
    // Takes the attackers by value, since it may run again for the requested members after this
    // call has returned.
    const auto showKnown = [this, attackers](const auto&) {
        Support::List<DamageByPlayerData> known;
        // An id without a member gives null player data, which FillEntries passes over.
        for (const auto& [player, damage] : attackers)
            known.Add({_allianceManager->TryGetMemberFromId(player), damage});
        FillEntries(known);
    };
    showKnown(_allianceManager->CachedMembers());
    // Some may have joined since the members were last requested.
    _allianceManager->GetMembersForCurrentAlliance(Engine::WhileAlive(this, showKnown));
}

void HordeTopPlayers::Show(const Support::List<DamageByPlayerData>& attackers)
{
    EnsureInjection();
    FillEntries(attackers);
    const auto isUnknown = [this](const DamageByPlayerData& attacker) {
        // An attacker without player data isn't counted as unknown: there is no id to look for in
        // a new member list.
        return attacker.PlayerData && !_allianceManager->TryGetMemberFromId(attacker.PlayerData->Id);
    };
    if (Support::GLH::Any(attackers, isUnknown)) {
        _allianceManager->GetMembersForCurrentAlliance(
            Engine::WhileAlive(this, [this, attackers](const auto&) { FillEntries(attackers); }));
    }
}

void HordeTopPlayers::FillEntries(const Support::List<DamageByPlayerData>& attackers)
{
    int shown = 0;
    for (const auto& [player, damage] : attackers) {
        const Ref<AllianceMember> member = player ? _allianceManager->TryGetMemberFromId(player->Id) : nullptr;
        // With 3 entries and attackers A to E, of whom B has left the alliance, the entries show
        // A, C and D.
        if (!member || shown == _topPlayerEntries.Count())
            continue;
        const auto showMember = [this, member] {
            // Read at the click, as the player may have left the alliance since the entry was
            // filled.
            if (const auto& alliance = _allianceManager->CurrentAlliance)
                _activityManager->ShowAllianceMemberDialog(
                    member, alliance, _configurationManager->AllianceClientConfiguration());
        };
        HordeTopPlayerEntry& entry = *_topPlayerEntries[shown++];
        entry.Object().SetActive(true);
        entry.Initialize(*player, damage, *_configurationManager, showMember);
    }
    // Hides the entries that an earlier, longer list may have left showing.
    for (int i = shown; i < _topPlayerEntries.Count(); ++i)
        _topPlayerEntries[i]->Object().SetActive(false);
}

} // namespace Client
