/*
 * Shows one duel as an entry of a scrolling list. UpdateConfiguration receives a result and its
 * place in the list, and writes all texts, colors and visible parts from it. The two buttons keep
 * their own reference to the result, for opening the decks or the details later.
 */
#include "PvpResultEntry.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Profile/PlayerData.h"

namespace Client {

using GameLogic::PvpResult;

DESCRIBE_CLASS(PvpResultEntry)
{
    describe.Field("name", &PvpResultEntry::_enemyName)
        .Field("avatar", &PvpResultEntry::_enemyAvatar)
        .Field("timeAgo", &PvpResultEntry::_timeAgo)
        .Field("trophyDelta", &PvpResultEntry::_trophyDelta)
        .Field("victory", &PvpResultEntry::_victory)
        .Field("defeat", &PvpResultEntry::_defeat)
        .Field("decks", &PvpResultEntry::_decksButton)
        .Field("details", &PvpResultEntry::_detailsButton)
        .Field("monsterSide", &PvpResultEntry::_monsterSide)
        .Field("towerSide", &PvpResultEntry::_towerSide)
        .Field("banner", &PvpResultEntry::_trophyBanner)
        .Field("road", &PvpResultEntry::_road)
        .Field("winColor", &PvpResultEntry::_winColor)
        .Field("defeatColor", &PvpResultEntry::_defeatColor)
        .Inject("configurationManager", &PvpResultEntry::_configurationManager)
        .Inject("activityManager", &PvpResultEntry::_activityManager);
}

void PvpResultEntry::UpdateConfiguration(const PvpResultItemConfig& config)
{
    // The injected managers are used right below, so they must be in place even if the entry has
    // not been initialized yet.
    EnsureInjection();
    const Support::Ref<PvpResult>& result = config.Result;
    const GameLogic::PlayerData& enemy = *result->Opponent;
    _configurationManager->ProfileClientConfiguration().ShowPlayer(
        enemy.AvatarId, enemy.Name, *_enemyAvatar, *_enemyName);
    _timeAgo->SetKey(QorCore::Language::GetFriendlyTimeAgo(result->ServerTime));
    // Negative numbers bring their own sign, so only the others get a plus: -12 gives "-12", 0
    // gives "+0" and 30 gives "+30".
    _trophyDelta->SetLiteralText((result->TrophyDelta < 0 ? "" : "+") + std::to_string(result->TrophyDelta));
    // Both objects of a pair are set each time, since the entry may have shown a duel with the
    // opposite result before.
    _victory->SetActive(result->Victory());
    _defeat->SetActive(!result->Victory());
    _trophyBanner->SetColor(result->Victory() ? _winColor : _defeatColor);
    _monsterSide->SetActive(result->IsAsync);
    _towerSide->SetActive(!result->IsAsync);
    _road->SetActive(!config.IsLast);
    // The capture copies the Ref itself, not the reference to the config, which may be gone by the
    // time of the click. Assigning the handler replaces the one for the duel shown before.
    _decksButton->OnClick = [this, result] { _activityManager->ShowPvpResultDecks(result); };
    _detailsButton->OnClick = [this, result] { ShowDetails(*result); };
}

void PvpResultEntry::ShowDetails(const PvpResult& result) const
{
    _activityManager->ShowInformationBox({},
        {result.IsAsync ? "pvp.history.attack_details_monster" : "pvp.history.attack_details_tower",
            ProfileClientConfiguration::GetShownName(result.Opponent->Name)},
        *Engine::Rectangle::Of(*_towerSide));
}

} // namespace Client
