/*
 * Fills in the two sides of a duel and announces waves on a banner that a delayed task hides
 * again. Init comes first, since it sets names and avatars and starts with the banner hidden. The
 * handle to the running hide task is what lets one wave follow another closely.
 */
#include "Game/Battle/DuelStatus.h"

#include "CommonUI/CommonUtils.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(DuelStatus)
{
    describe.Field("playerName", &DuelStatus::_towerSideName)
        .Field("playerAvatar", &DuelStatus::_towerSideAvatar)
        .Field("opponentName", &DuelStatus::_monsterSideName)
        .Field("opponentAvatar", &DuelStatus::_monsterSideAvatar)
        .Field("introduction", &DuelStatus::_pvpIntroAnimator)
        .Field("nextWave", &DuelStatus::_nextWaveAnimation)
        .Field("nextWaveText", &DuelStatus::_nextWaveText)
        .Field("stronger", &DuelStatus::_nextWaveEnemiesGotStronger)
        .Field("monsters", &DuelStatus::_nextWaveEnemies);
}

void DuelStatus::Init(const ProfileClientConfiguration& faces, const ProfileState& player, const OpponentData& opponent)
{
    faces.ShowPlayer(player.AvatarId, player.Name, *_towerSideAvatar, *_towerSideName);
    faces.ShowPlayer(opponent.AvatarId, opponent.Name, *_monsterSideAvatar, *_monsterSideName);
    _nextWaveAnimation->SetActive(false);
}

void DuelStatus::ShowIntroduction() const
{
    CommonUtils::ResetAndEnable(*_pvpIntroAnimator, true);
}

void DuelStatus::OnNewWave(const MonsterWaveConfiguration& wave, int waveIndex)
{
    constexpr float SecondsShown = 3;
    // Counts the icons filled so far across all paths. With four icons and paths of two groups and
    // one, three icons are filled and the fourth is hidden below; groups beyond the last icon are
    // left out.
    int shown = 0;
    for (const auto& path : wave.GroupsByPath) {
        for (const MonsterGroupConfiguration& group : path) {
            if (shown < _nextWaveEnemies.Count())
                _nextWaveEnemies[shown++]->Init({group.MonsterId, 1});
        }
    }
    for (int i = 0; i < _nextWaveEnemies.Count(); ++i)
        _nextWaveEnemies[i]->Object().SetActive(i < shown);
    _nextWaveText->SetFormattedKey("battle.wave.short", {waveIndex + 1});
    _nextWaveEnemiesGotStronger->SetActive(waveIndex > 0);
    _nextWaveAnimation->SetActive(true);
    // Without this the timer of the previous wave would cut the new banner short: a wave two
    // seconds after the last would vanish after one second instead of three.
    if (_hidingNextWave)
        _hidingNextWave->Kill();
    _hidingNextWave = QorCore::StartTask(*this,
        QorCore::DelayedActionRoutine(SecondsShown, [banner = _nextWaveAnimation] { banner->SetActive(false); }));
}

} // namespace Client
