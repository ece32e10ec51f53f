/*
 * Holds one duel result and the handles through which its two decks are shown. ConfigureDialog
 * only stores the reference and touches no widget, so the call alone changes nothing on the
 * screen.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "GameLogic/Pvp/PvpResult.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;
class MiniCard;

/// Shows both decks of a past duel with the names and avatars of their players.
class PvpBattleResultDecksDialog final : public AbstractDialog {
    DESCRIBED_CLASS(PvpBattleResultDecksDialog, AbstractDialog);

public:
    void ConfigureDialog(const Support::Ref<GameLogic::PvpResult>& pvpResult) { _pvpResult = pvpResult; }

    std::string TrackingId() const override { return "PvpBattleResultDecks"; }
    void PrepareDialog() override;

private:
    using Deck = Support::List<GameLogic::CardDefinition>;

    // The two decks have separate methods because their targets differ: monsters have MiniCard
    // handles, towers plain images. The methods are const since they may change the objects behind
    // the handles, but not the dialog's own fields.
    void SetupMonsters(const Deck& deck) const;
    void SetupTowers(const Deck& deck) const;
    void Show(MiniCard& face, const GameLogic::CardDefinition& card) const;

    Engine::Handle<MiniCard> _cardTemplate;
    Support::List<Engine::Handle<MiniCard>> _monsterCards;
    Support::List<Engine::Handle<Engine::Image>> _towerSlots;
    Engine::Handle<Engine::Image> _monstersAvatar;
    Engine::Handle<QorCore::QorTextUI> _monstersName;
    Engine::Handle<Engine::Image> _towersAvatar;
    Engine::Handle<QorCore::QorTextUI> _towersName;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;

    // Null until ConfigureDialog has been called with a result.
    Support::Ref<GameLogic::PvpResult> _pvpResult;
};

} // namespace Client
