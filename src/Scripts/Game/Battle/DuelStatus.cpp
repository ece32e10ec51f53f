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
    describe.Field("playerName", &DuelStatus::_playerName)
        .Field("playerAvatar", &DuelStatus::_playerAvatar)
        .Field("opponentName", &DuelStatus::_opponentName)
        .Field("opponentAvatar", &DuelStatus::_opponentAvatar)
        .Field("introduction", &DuelStatus::_introduction)
        .Field("nextWave", &DuelStatus::_nextWave)
        .Field("nextWaveText", &DuelStatus::_nextWaveText)
        .Field("stronger", &DuelStatus::_enemiesGotStronger)
        .Field("monsters", &DuelStatus::_nextWaveEnemies);
}

void DuelStatus::Init(const ProfileClientConfiguration& faces, const ProfileState& player, const OpponentData& opponent)
{
    faces.ShowPlayer(player.AvatarId, player.Name, *_playerAvatar, *_playerName);
    faces.ShowPlayer(opponent.AvatarId, opponent.Name, *_opponentAvatar, *_opponentName);
    _nextWave->SetActive(false);
}

void DuelStatus::ShowIntroduction() const
{
    CommonUtils::ResetAndEnable(*_introduction, true);
}

void DuelStatus::OnNewWave(const MonsterWaveConfiguration& wave, int waveIndex)
{
    constexpr float SecondsShown = 3;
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
    _enemiesGotStronger->SetActive(waveIndex > 0);
    _nextWave->SetActive(true);
    if (_hidingNextWave)
        _hidingNextWave->Kill();
    _hidingNextWave = QorCore::StartTask(
        *this, QorCore::DelayedActionRoutine(SecondsShown, [banner = _nextWave] { banner->SetActive(false); }));
}

} // namespace Client
