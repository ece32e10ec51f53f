/*
 * Declares a list row that shows the main data of one alliance and leaves the reaction to a click
 * to the caller's handler.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Game/Alliance/Banner/AllianceBanner.h"

namespace GameLogic {

class AllianceDataForOtherAlliance;

} // namespace GameLogic

namespace Client {

/// A row in a list of alliances.
class AllianceListEntry final : public Engine::Component {
    DESCRIBED_CLASS(AllianceListEntry, Engine::Component);

public:
    // The caller supplies maxMembers, since the row has no configuration manager from which to
    // read the limit.
    void Init(const AllianceClientConfiguration& configuration, const GameLogic::AllianceDataForOtherAlliance& alliance,
        int maxMembers, std::function<void()> onClick);

    int AllianceId() const { return _allianceId; }

private:
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _leaderName;
    Engine::Handle<QorCore::QorTextUI> _membersCount;
    Engine::Handle<QorCore::QorTextUI> _language;
    Engine::Handle<QorCore::QorTextUI> _description;
    Engine::Handle<QorCore::QorTextUI> _score;
    Engine::Handle<AllianceBanner> _banner;

    // Stays 0 until Init has run.
    int _allianceId = 0;
};

} // namespace Client
