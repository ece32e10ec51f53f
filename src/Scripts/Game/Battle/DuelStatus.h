/*
 * Declares the duel display, which shows both opponents, an introduction and a banner for the
 * coming wave. The owner calls Init before the rest, then OnNewWave as waves come.
 */
#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Interface/Image.h"
#include "Game/Cards/MiniCard.h"
#include "QorCore/UI/QorTextUI.h"

namespace GameLogic {

class MonsterWaveConfiguration;
class OpponentData;
class ProfileState;

} // namespace GameLogic

namespace QorCore {

class Task;

} // namespace QorCore

namespace Client {

class ProfileClientConfiguration;

/// Who fights whom in a duel, and what the opponent sends next.
class DuelStatus final : public Engine::Component {
    DESCRIBED_CLASS(DuelStatus, Engine::Component);

public:
    // The three arguments are only read during the call; no reference to them is kept.
    void Init(const ProfileClientConfiguration& faces, const GameLogic::ProfileState& player,
        const GameLogic::OpponentData& opponent);
    /// Shows both names before the battle.
    void ShowIntroduction() const;
    // The index counts from zero: the banner shows it plus one, and the first wave has no sign of
    // stronger enemies.
    void OnNewWave(const GameLogic::MonsterWaveConfiguration& wave, int waveIndex);

private:
    // The tower side is the player, the monster side the opponent.
    Engine::Handle<QorCore::QorTextUI> _towerSideName;
    Engine::Handle<Engine::Image> _towerSideAvatar;
    Engine::Handle<QorCore::QorTextUI> _monsterSideName;
    Engine::Handle<Engine::Image> _monsterSideAvatar;
    Engine::Handle<Engine::Animator> _pvpIntroAnimator;

    Engine::Handle<Engine::SceneObject> _nextWaveAnimation;
    Engine::Handle<QorCore::QorTextUI> _nextWaveText;
    Engine::Handle<Engine::SceneObject> _nextWaveEnemiesGotStronger;
    // Its length limits how many monster groups a banner can show.
    Support::List<Engine::Handle<MiniCard>> _nextWaveEnemies;
    Support::Ref<QorCore::Task> _hidingNextWave;
};

} // namespace Client
