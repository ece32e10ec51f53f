#pragma once

#include "Support/Enum.h"

namespace GameLogic {

using namespace Support;

/// A lower number is a higher rank.
DEFINE_ENUM(AllianceRank, Leader = 0, Coleader = 2, Elder = 6, Member = 10, None = 50);

/// What each rank may do in an alliance. None stands for players without an alliance, who may do nothing and can't be
/// promoted.
class AllianceRankHelper {
public:
    static bool CanPlayerPromoteAnother(AllianceRank actor, AllianceRank target);
    /// The next higher rank.
    static AllianceRank Promote(AllianceRank rank);
    static bool CanPlayerDemoteAnother(AllianceRank actor, AllianceRank target);
    /// The next lower rank; None for a member, who then leaves.
    static AllianceRank Demote(AllianceRank rank);
    static bool CanEditSettings(AllianceRank actor);
    static bool CanReplyJoinRequests(AllianceRank actor);
};

} // namespace GameLogic
