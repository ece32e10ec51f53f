#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace GameLogic {

class PlayerName;

} // namespace GameLogic

namespace Client {

/// The avatar, name and trophies of a player in a duel.
class BattleInfoPlayerNameplate final : public Engine::Component {
    DESCRIBED_CLASS(BattleInfoPlayerNameplate, Engine::Component);

public:
    void Initialize(Engine::Sprite* avatar, const GameLogic::PlayerName& playerName, int trophyCount, bool isOpponent);

private:
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<Engine::Image> _background;
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<QorCore::QorTextUI> _trophyCount;
};

} // namespace Client
