/*
 * Builds a registration response locally and fires it through the connector's own event, so that
 * listeners receive a progress as they would after a login. A pin is set when the component is
 * restored, and the rest happens at its start: the connector is disabled, a progress is created,
 * and the described fields shape it. Lessons and levels come before cards, quests and mails. The
 * response is fired once the progress is complete, and the menu is shown after that.
 */
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Connection/ServerSettings.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Settings.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Game/Gallery/SomeNews.h"
#include "Support/RulesHost.h"

namespace Client {

/// Gives the managers on its object a player who never reaches a server, for pages that need a progress. "presets.tree"
/// shows how.
class OfflinePlayer final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OfflinePlayer, QorCore::QorBehaviour);

protected:
    /// The connector wakes earlier than this component, and logs an error without a pin.
    void OnRestored() override { Engine::World::Current().Part<ServerSettings>().Pin = std::string(64, '0'); }

    void OnStart() override
    {
        Engine::World::Current().Part<Engine::Settings>().ContentFolders = Engine::HeadlessWorld::ContentFolders();
        // The disabled connector still serves as the source of the event that is fired below.
        _serverConnector->SetEnabled(false);
        Networking::RegistrationResponse response;
        response.ServerTime = Support::RulesHost::MachineTimeSeconds();
        // The progress begins in the past: 1.5 hours away put it 5400 seconds before the server
        // time. The fixed seed makes random choices repeatable.
        response.Progress = Support::New<GameLogic::GameProgress>(_configurationManager->LogicConfiguration(),
            response.ServerTime - int64_t(_hoursAway * 3600), Support::DeterministicRandom::WithSeed(1));
        // A lesson takes precedence over won levels: if both are set, the lesson stays open
        // although the levels are completed below. If neither is set, the lessons keep the state
        // of a new progress.
        if (_lesson != GameLogic::TutorialCheckpointId::None)
            BeginLesson(*response.Progress);
        else if (_levelsWon > 0)
            LeaveLessonsBehind(*response.Progress);
        for (int level = 0; level < _levelsWon; ++level)
            response.Progress->CompleteMainLevel();
        response.Progress->AddEntity(GameLogic::CurrencyType::Gold, 12480);
        response.Progress->AddEntity(GameLogic::CurrencyType::Gems, 860);
        // The negative amount takes energy away.
        response.Progress->AddEntity(GameLogic::EnergyType::PveEnergy, -5);
        response.Progress->AddEntity(GameLogic::CurrencyType::FuseCoin, 340);
        response.Progress->AddEntity(GameLogic::CurrencyType::BasicCommonCardToken, _tokens);
        if (_ownsAllCards)
            AddAllCards(*response.Progress);
        // Asked after the levels are won, because the answer comes from the progress as it stands
        // by then.
        if (response.Progress->QuestsUnlocked())
            BeginQuests(*response.Progress);
        for (const auto& mail : SomeMails(_mailCount))
            response.Progress->InboxState->AddMail(mail);
        // These events would be shown to the player.
        response.Progress->PollPendingEvents();
        _serverConnector->OnRegistrationComplete.Fire(response);
        if (_showsMenu) {
            _activityManager->InitializeOverlay();
            _activityManager->SetOverlayLayoutMode(OverlayLayoutMode::MainMenu);
        }
    }

private:
    // Takes the lessons from the configuration, so one that is enabled later is covered without a
    // change here.
    static void LeaveLessonsBehind(GameLogic::GameProgress& progress)
    {
        for (const GameLogic::TutorialId id : progress.GetConfig()->Tutorials->EnabledTutorials)
            progress.TutorialsState->TutorialStates.Add(id, {.Id = id, .Completed = true});
    }

    // Writes the state directly instead of playing up to the checkpoint. The entry without
    // completion, the current tutorial and the checkpoint must agree, and the checkpoint must
    // belong to Onboarding.
    void BeginLesson(GameLogic::GameProgress& progress) const
    {
        progress.TutorialsState->TutorialStates.Add(
            GameLogic::TutorialId::Onboarding, {.Id = GameLogic::TutorialId::Onboarding});
        progress.TutorialsState->CurrentTutorial = GameLogic::TutorialId::Onboarding;
        progress.TutorialsState->CurrentCheckpoint = _lesson;
    }

    void BeginQuests(GameLogic::GameProgress& progress) const
    {
        GameLogic::QuestsState& quests = *progress.QuestsState;
        // Each refresh gives a quest to one place only.
        for (const auto& place : progress.GetConfig()->Quests->QuestRotations) {
            quests.RefreshQuests();
            // A place may still have no quest after the refresh, and is then left as it is.
            const auto quest = quests.GetQuestStateBySlotId(place->SlotId);
            if (quest && _questLevelsWon > 0)
                quest->CompleteLevel(_questLevelsWon - 1);
        }
    }

    /// Two copies of each card. The deck gets the first ones.
    static void AddAllCards(GameLogic::GameProgress& progress)
    {
        using namespace GameLogic;
        CardsState& cards = *progress.CardsState;
        // Collects all the monsters first, because its length also sets the number given to the
        // next card. That number runs from 1 to 9 and starts again: the tenth monster gets 1 + 9 %
        // 9 = 1.
        CardsState::Deck monsters;
        for (const MonsterConfigId& id : progress.GetConfig()->Battle->GetOwnableMonsters(progress.Time)->Keys())
            monsters.Add(cards.AddCard(id, 1 + monsters.Count() % 9)->Id);
        for (const TowerConfigId& id : progress.GetConfig()->Battle->GetOwnableTowers(progress.Time)->Keys()) {
            // The number is worked out before the card is added: with 8 different towers it is 9,
            // with 9 it is 1 again.
            cards.AddCard(id, 1 + cards.NumberOfUniqueTowers() % 9);
            cards.AddCard(id, 1);
            // Exactly two copies mean that the player had none before this loop. Other towers may
            // be in the deck already, so they are passed over, and the deck never grows beyond its
            // current size here.
            if (cards.TowerDeck.Count() < cards.CurrentTowerDeckSize() && cards.GetOwnedCopyCount(id) == 2)
                cards.TowerDeck.Add(cards.GetOwnedCardsById(id).First()->Id);
        }
        // Cut down only now, since the loop above needed the full length.
        monsters.resize(5);
        cards.MonsterDeck = monsters;
    }

    // Above 0, and without a lesson, this also marks the enabled lessons as completed.
    int _levelsWon = 0;
    /// The hours since the player was last here.
    float _hoursAway = 0;
    /// Won levels in each quest.
    int _questLevelsWon = 0;
    bool _ownsAllCards = false;
    int _mailCount = 0;
    /// Tokens for common packs.
    int _tokens = 0;
    /// The checkpoint of the first lesson, if the player is in it.
    GameLogic::TutorialCheckpointId _lesson {};
    bool _showsMenu = false;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<ActivityManager> _activityManager;
};

// Data refers to the fields by the quoted names, which differ from the members: "allCards" sets
// _ownsAllCards. Changing one breaks the data that uses it.
DESCRIBE_CLASS(OfflinePlayer)
{
    describe.Field("levelsWon", &OfflinePlayer::_levelsWon)
        .Field("hoursAway", &OfflinePlayer::_hoursAway)
        .Field("questLevelsWon", &OfflinePlayer::_questLevelsWon)
        .Field("allCards", &OfflinePlayer::_ownsAllCards)
        .Field("mails", &OfflinePlayer::_mailCount)
        .Field("tokens", &OfflinePlayer::_tokens)
        .Field("lesson", &OfflinePlayer::_lesson)
        .Field("menu", &OfflinePlayer::_showsMenu)
        .Inject("configurationManager", &OfflinePlayer::_configurationManager)
        .Inject("serverConnector", &OfflinePlayer::_serverConnector)
        .Inject("activityManager", &OfflinePlayer::_activityManager);
}

} // namespace Client
