/*
 * Builds a fixed alliance with its members and horde, and a component that puts them on an
 * AllianceInfoView. Own() takes the member count and the horde's top players from AllMembers(), so
 * the two fit together when both are passed to the view. Each call creates new objects with the
 * same member ids.
 */
#include "SampleAlliance.h"

#include "Engine/Data/Describe.h"
#include "Game/Alliance/Views/AllianceInfoView.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

Ref<AllianceDataForOwnAlliance> SampleAlliance::Own()
{
    const auto alliance = New<AllianceDataForOwnAlliance>();
    alliance->Id = 7;
    alliance->Name = "Soup & Swords";
    alliance->Description = "First the horde, then the soup. Bring your own spoon. Nobody has to wash up alone.";
    alliance->SymbolId = "soup";
    alliance->FlagId = "picnic";
    alliance->LeaderName = PlayerName("Mira");
    alliance->Language = LanguageType::English;
    alliance->Score = 16240;
    alliance->TrophyRequirement = 400;
    alliance->MembersCount = AllMembers().Count();
    alliance->Rank = AllianceRank::Leader;

    const auto horde = New<HordeState>();
    horde->InstanceId = HordeInstanceId(1);
    horde->ConfigId = HordeConfigId("rats");
    horde->Stars = 3;
    horde->MaxHealth = 400;
    horde->DamageReceived = 170;
    // Relative to the server's present time, so the horde is still there whenever this runs:
    // 100'900 seconds are 28 hours, 1 minute and 40 seconds.
    horde->EscapeTime = GLH::ServerTimeSeconds() + 100'900;
    const Members members = AllMembers();
    // Picks the first, second and eighth row of People, so that table must keep at least eight
    // rows.
    horde->TopPlayers = {{members[0]->Id, 196}, {members[1]->Id, 142}, {members[7]->Id, 62}};
    alliance->HordeState = horde;
    return alliance;
}

SampleAlliance::Members SampleAlliance::AllMembers()
{
    static const struct {
        const char* Name;
        const char* Avatar;
        AllianceRank Rank;
        int Trophies;
    } People[] {
        {"Otto", "bear", AllianceRank::Coleader, 1612},
        {"Mira", "avatar_rogue", AllianceRank::Leader, 1284},
        {"Pip", "rabbit", AllianceRank::Elder, 1190},
        {"Wilma", "witch", AllianceRank::Elder, 1045},
        {"Basil", "lion", AllianceRank::Member, 987},
        {"Momo", "panda", AllianceRank::Member, 902},
        {"Juniper", "cat", AllianceRank::Member, 655},
        {"Maximiliane-Josefine", "king", AllianceRank::Member, 612},
    };
    Members members;
    for (const auto& person : People) {
        const auto member = New<AllianceMember>();
        // The count is read before the member is added, so the ids are 23 zeros and a digit from 1
        // to 8. A tenth row would give ':', which is no hexadecimal digit.
        member->Id = BsonObjectId(std::string(23, '0') + char('1' + members.Count()));
        member->Name = PlayerName(person.Name);
        member->AvatarId = AvatarConfigId(person.Avatar);
        member->Rank = person.Rank;
        member->Trophies = person.Trophies;
        // Every third member is offline, here the third and the sixth.
        member->IsOnline = members.Count() % 3 != 2;
        members.Add(member);
    }
    return members;
}

/// Shows it without the dialog, which would send a request to the server.
class ShownAlliance final : public Engine::Component {
    DESCRIBED_CLASS(ShownAlliance, Engine::Component);

protected:
    void OnStart() override
    {
        _alliance->Init(SampleAlliance::Own(), SampleAlliance::AllMembers(), AllianceInfoViewMode::Members);
    }

private:
    Engine::Handle<AllianceInfoView> _alliance;
};

DESCRIBE_CLASS(ShownAlliance)
{
    // The class itself never assigns this handle, yet OnStart() relies on it, so it has to be
    // filled through this field.
    describe.Field("alliance", &ShownAlliance::_alliance);
}

} // namespace Client
