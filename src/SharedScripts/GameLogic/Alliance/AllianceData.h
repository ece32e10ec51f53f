#pragma once

#include "GameLogic/Alliance/AllianceRank.h"
#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Profile/PlayerData.h"
#include "Support/LanguageType.h"

namespace GameLogic {

// What the server tells about alliances. Times are seconds of server time.

/// Whether players join by themselves or ask first.
DEFINE_ENUM(AllianceType, Open, InviteOnly);

class AllianceSummary {
public:
    int Id = 0;
    std::string Name;
    std::string SymbolId;
    std::string FlagId;

    static JsonInfo GetJsonInfo();
};

/// What everybody sees of an alliance.
class AllianceDataForOtherAlliance : public AllianceSummary {
public:
    std::string Description;
    PlayerName LeaderName;
    LanguageType Language {};
    int Score = 0;
    int HordeScore = 0;
    int Trophies = 0;
    int MembersCount = 0;
    int TrophyRequirement = 0;
    AllianceType Type {};

    static JsonInfo GetJsonInfo();
};

/// What its members see.
class AllianceDataForOwnAlliance final : public AllianceDataForOtherAlliance {
public:
    /// The player's own.
    AllianceRank Rank {};
    bool InfoEditingEnabled = false;
    bool CanAttackHorde = false;
    /// None while no horde is there. Copies share it.
    Ref<GameLogic::HordeState> HordeState;

    static JsonInfo GetJsonInfo();
};

class AllianceMember final : public PlayerData {
public:
    AllianceRank Rank {};
    int64_t JoinedAt = 0;
    bool IsOnline = false;

    /// Also updates rank, time and state.
    void UpdateFrom(const AllianceMember& other) { *this = other; }

    static JsonInfo GetJsonInfo();
};

class AllianceMembershipSummary {
public:
    AllianceSummary Alliance;
    AllianceRank Rank {};
    int64_t JoinedAt = 0;

    static JsonInfo GetJsonInfo();
};

class AllianceChatMessage {
public:
    int64_t Time = 0;
    PlayerName Name;
    BsonObjectId PlayerId;
    std::string Text;
    int AllianceId = 0;
    AvatarConfigId Avatar;
    int Trophies = 0;

    static JsonInfo GetJsonInfo();
};

class DamageByPlayerData {
public:
    Ref<GameLogic::PlayerData> PlayerData;
    int Damage = 0;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
