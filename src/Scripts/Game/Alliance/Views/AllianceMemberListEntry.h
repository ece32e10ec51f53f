/*
 * Declares a row for one alliance member. It keeps no member data beyond what its widgets show,
 * and a click runs the handler that the caller passed.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace GameLogic {

class AllianceMember;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;

/// A row in the list of an alliance's members.
class AllianceMemberListEntry final : public Engine::Component {
    DESCRIBED_CLASS(AllianceMemberListEntry, Engine::Component);

public:
    // May be called again on the same row to show another member.
    void Init(const GameLogic::AllianceMember& member, ConfigurationManager& configurationManager,
        std::function<void()> onClick);

private:
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<Engine::SceneObject> _onlineIndicator;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _rank;
    Engine::Handle<QorCore::QorTextUI> _trophies;
};

} // namespace Client
