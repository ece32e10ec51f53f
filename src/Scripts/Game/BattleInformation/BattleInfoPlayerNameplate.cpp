/*
 * Fills the nameplate of one side of a duel. Initialize overwrites the avatar, colour, name and
 * trophies together, so a second call leaves nothing of the previous player.
 */
#include "BattleInfoPlayerNameplate.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(BattleInfoPlayerNameplate)
{
    describe.Field("avatar", &BattleInfoPlayerNameplate::_avatar)
        .Field("background", &BattleInfoPlayerNameplate::_background)
        .Field("name", &BattleInfoPlayerNameplate::_playerName)
        .Field("trophies", &BattleInfoPlayerNameplate::_trophyCount);
}

void BattleInfoPlayerNameplate::Initialize(
    Engine::Sprite* avatar, const GameLogic::PlayerName& playerName, int trophyCount, bool isOpponent)
{
    const UiStyles& styles = UiStyles::Instance();
    _avatar->SetSprite(avatar);
    // The background colour is the only thing here that tells the opponent's side from the
    // player's.
    _background->SetColor(isOpponent ? styles.OpponentColor : styles.PlayerColor);
    // The name passes through GetShownName first, as it does in the dialogs of
    // BattleInformationActivity.
    _playerName->SetKey(ProfileClientConfiguration::GetShownName(playerName));
    _trophyCount->SetNumber(trophyCount);
}

} // namespace Client
