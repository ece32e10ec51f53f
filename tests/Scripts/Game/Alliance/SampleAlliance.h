#pragma once

#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

/// An alliance for previews and tests.
struct SampleAlliance {
    using Members = Support::List<Support::Ref<GameLogic::AllianceMember>>;

    /// The player is its leader, and it has a horde.
    static Support::Ref<GameLogic::AllianceDataForOwnAlliance> Own();
    static Members AllMembers();
};

} // namespace Client
