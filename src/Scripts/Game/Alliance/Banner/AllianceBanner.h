#pragma once

#include "Engine/Interface/Image.h"

namespace GameLogic {

class AllianceSummary;

} // namespace GameLogic

namespace Client {

class AllianceClientConfiguration;

/// An alliance's flag, with its symbol on it.
class AllianceBanner final : public Engine::Component {
    DESCRIBED_CLASS(AllianceBanner, Engine::Component);

public:
    void Initialize(const AllianceClientConfiguration& configuration, const GameLogic::AllianceSummary& alliance);

private:
    Engine::Handle<Engine::Image> _flag;
    Engine::Handle<Engine::Image> _symbol;
};

} // namespace Client
