/*
 * Answers what an alliance rank may do and moves a rank one step up or down. The Can methods only
 * compare ranks and give false for an actor of None, while Promote and Demote compute the next
 * rank without knowing who acts, so permission has to be asked for separately. The ranks' numbers
 * have gaps, which is why the steps are spelled out in switches and not counted.
 */
#include "GameLogic/Alliance/AllianceRank.h"

#include "Support/Exception.h"

namespace GameLogic {

namespace {

[[noreturn]] void FailOnRank(AllianceRank rank)
{
    throw GameLogicException("Unknown alliance rank " + ToText(rank));
}

} // namespace

bool AllianceRankHelper::CanPlayerPromoteAnother(AllianceRank actor, AllianceRank target)
{
    switch (actor) {
    case AllianceRank::Leader:
        return target != AllianceRank::Leader && target != AllianceRank::None;
    case AllianceRank::Coleader:
        // An elder is refused here because Promote would make him a coleader, the actor's own
        // rank.
        return target == AllianceRank::Member;
    default:
        return false;
    }
}

AllianceRank AllianceRankHelper::Promote(AllianceRank rank)
{
    switch (rank) {
    case AllianceRank::Member:
        return AllianceRank::Elder;
    case AllianceRank::Elder:
        return AllianceRank::Coleader;
    // Only the new rank is returned; the former leader keeps his until Demote is applied to him.
    case AllianceRank::Coleader:
        return AllianceRank::Leader;
    default:
        FailOnRank(rank);
    }
}

bool AllianceRankHelper::CanPlayerDemoteAnother(AllianceRank actor, AllianceRank target)
{
    switch (actor) {
    case AllianceRank::Leader:
        return target != AllianceRank::Leader && target != AllianceRank::None;
    case AllianceRank::Coleader:
        return target == AllianceRank::Elder || target == AllianceRank::Member;
    case AllianceRank::Elder:
        return target == AllianceRank::Member;
    default:
        return false;
    }
}

AllianceRank AllianceRankHelper::Demote(AllianceRank rank)
{
    switch (rank) {
    case AllianceRank::Leader:
        return AllianceRank::Coleader;
    case AllianceRank::Coleader:
        return AllianceRank::Elder;
    case AllianceRank::Elder:
        return AllianceRank::Member;
    case AllianceRank::Member:
        return AllianceRank::None;
    // None has nothing below it and throws.
    default:
        FailOnRank(rank);
    }
}

bool AllianceRankHelper::CanEditSettings(AllianceRank actor)
{
    return actor == AllianceRank::Leader || actor == AllianceRank::Coleader;
}

bool AllianceRankHelper::CanReplyJoinRequests(AllianceRank actor)
{
    return CanEditSettings(actor) || actor == AllianceRank::Elder;
}

} // namespace GameLogic
