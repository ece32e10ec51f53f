#pragma once

#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

/// An alliance that everybody would like to join, for pages and tests.
struct SampleAlliance {
    using Members = Support::List<Support::Ref<GameLogic::AllianceMember>>;

    /// The player leads it, and a horde is on its way.
    static Support::Ref<GameLogic::AllianceDataForOwnAlliance> Own();
    static Members AllMembers();
};

} // namespace Client
