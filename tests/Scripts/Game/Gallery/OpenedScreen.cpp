/*
 * Brings the offline player to one chosen screen or dialog and fills it with data that would
 * otherwise come from play or from a server. OnStart prepares what must exist before any screen,
 * namely the sample alliance and the lesson's step, then starts the home screen, whose callback
 * runs Open. Open picks the screen by a switch and hands over to helpers that build products,
 * duels, quests or prizes. What a screen reads at its start is changed before the start; what
 * needs the screen's own objects waits for its second callback.
 */
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Horde/HordeActivity.h"
#include "Game/Inbox/InboxActivity.h"
#include "Game/Leaderboard/LeaderboardViewController.h"
#include "Game/Pvp/PvpHistoryDialog.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Shop/ShopActivity.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Bag.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "QorCore/Preferences/CachedPref.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "SomeNews.h"
#include "Support/Enum.h"

namespace Client {

// The order carries meaning, because OnStart compares with AllianceSettings. That value and all
// later ones, even Leaderboard and Inbox, get the sample alliance, while Quest and MonsterLoot
// don't. A new screen that needs an alliance belongs behind that value.
DEFINE_ENUM(GalleryScreen, Home, Level, Chest, Claim, TowerDeck, MonsterDeck, Collection, Card, Profile, PastDuel,
    Rating, Fuse, CardPack, Shop, ShopResources, Product, Offer, RefusedFusion, FusionOdds, PackOdds, Duel, Quests,
    Quest, MonsterLoot, AllianceSettings, AllianceMember, Horde, HordeWaiting, HordeLevel, HordeResult, Leaderboard,
    PastDuels, Visitors, Inbox);

/// Opens one of the game's screens for the offline player on its object.
class OpenedScreen final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OpenedScreen, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        // Done before the home screen starts, so that it and the screens after it find the
        // alliance. Several cases in Open use CurrentAlliance without asking whether there is one.
        if (_screen >= GalleryScreen::AllianceSettings) {
            _allianceManager->CurrentAlliance = SampleAlliance::Own();
            _allianceManager->AllianceMembersUpdated(SampleAlliance::AllMembers());
        }
        _activityManager->InitializeOverlay();
        // None leaves the tracker as it is. Another step has to be set before the home screen
        // starts, so that it is already valid when the screen appears.
        if (_step != TutorialStepId::None)
            _tutorialTracker->CurrentTutorialStep = _step;
        _activityManager->StartActivityAsync<HomeActivity>(nullptr, [this](HomeActivity& home) { Open(home); });
    }

private:
    // Runs when the home screen has started, so its progress can be read here and the chosen
    // screen lies above it.
    void Open(HomeActivity& home) const
    {
        // Every case returns and there is no default, which lets a compiler warn when a new screen
        // is missing here.
        switch (_screen) {
        case GalleryScreen::Home:
            return;
        case GalleryScreen::Level:
            return home.StartMainLevelInformationActivity();
        case GalleryScreen::Chest:
            return home.OpenMainLevelRewardChest();
        case GalleryScreen::TowerDeck:
            return _activityManager->StartTowerDeckEditActivity({});
        case GalleryScreen::MonsterDeck:
            return _activityManager->StartMonsterDeckEditActivity();
        case GalleryScreen::Claim:
            return _activityManager->ShowClaimBagDialog(Prize(), {}, nullptr);
        case GalleryScreen::Collection:
            return _activityManager->StartCollectionActivity();
        case GalleryScreen::Profile:
            return _activityManager->ShowEditProfileDialog(nullptr);
        case GalleryScreen::PastDuel:
            return _activityManager->ShowPvpResultDecks(PastDuel(home.Progress()));
        case GalleryScreen::Rating:
            return _activityManager->ShowRatingDialog();
        case GalleryScreen::Fuse:
            return _activityManager->StartFuseActivity();
        case GalleryScreen::CardPack:
            return OpenCardPack(home.Progress());
        case GalleryScreen::Shop:
            return _activityManager->StartShopActivity();
        case GalleryScreen::ShopResources:
            return _activityManager->StartShopActivity(
                [](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
        // The details are a dialog of the shop itself, so the shop must have started before it can
        // be asked for them. The offer below needs no shop.
        case GalleryScreen::Product:
            return _activityManager->StartActivityAsync<ShopActivity>(nullptr,
                [this](ShopActivity& shop) { shop.ShowPurchaseDetailsDialog(Product(shop.Progress(), _product)); });
        case GalleryScreen::Offer:
            return _activityManager->ShowOfferDialog(Product(home.Progress(), "starter_offer"));
        // Opens the cauldron with two cards that are in use in the tower deck. Choosing them takes
        // a started screen, hence the second callback.
        case GalleryScreen::RefusedFusion:
            return _activityManager->StartActivityAsync<FuseActivity>(
                nullptr, [](FuseActivity& fusion) { ChooseCardsOfDeck(fusion); });
        case GalleryScreen::Duel:
            return _activityManager->StartActivityAsync<BattleInformationActivity>([](BattleInformationActivity& duel) {
                duel.ConfigureActivity(GameLogic::BattleType::Pvp, nullptr, nullptr, -1);
            });
        // A tier of 0 or more is stored as the one last seen before the dialog opens and reads it.
        // With -1 the stored value is left alone, so 0 counts as a tier and not as nothing.
        case GalleryScreen::MonsterLoot:
            if (_earlierTier >= 0)
                QorCore::CachedPrefInt("monster_loot_previous_reward_tier", -1).SetValue(_earlierTier);
            return _activityManager->ShowMonsterLootDialog();
        // The quests are moved before the list starts, as it would otherwise show their old state.
        // The case of the single quest does the same.
        case GalleryScreen::Quests:
            if (_areQuestsElsewhere)
                MoveQuests(home.Progress());
            return _activityManager->StartQuestListActivity();
        case GalleryScreen::Quest:
            if (_areQuestsElsewhere)
                MoveQuests(home.Progress());
            return OpenQuest(home.Progress());
        case GalleryScreen::AllianceSettings:
            return _activityManager->ShowAllianceSettingsDialog(_allianceManager->CurrentAlliance);
        // Shows the third of the sample members within the current alliance, so this depends on
        // the data set in OnStart.
        case GalleryScreen::AllianceMember:
            return _activityManager->ShowAllianceMemberDialog(SampleAlliance::AllMembers()[2],
                _allianceManager->CurrentAlliance, _configurationManager->AllianceClientConfiguration());
        case GalleryScreen::Horde:
            return _activityManager->StartHordeActivity([this](HordeActivity& horde) { Configure(horde); });
        // Changes the state inside the manager's current alliance, which must happen before the
        // activity starts. Apart from these two values it is opened like the ordinary horde.
        case GalleryScreen::HordeWaiting:
            _allianceManager->CurrentAlliance->HordeState->DamageReceived = 400;
            _allianceManager->CurrentAlliance->HordeState->Processed = true;
            return _activityManager->StartHordeActivity([this](HordeActivity& horde) { Configure(horde); });
        // The first callback configures the screen and the second starts the mode, which needs the
        // configured handler.
        case GalleryScreen::HordeLevel:
            return _activityManager->StartActivityAsync<HordeActivity>(
                [this](HordeActivity& horde) { Configure(horde); },
                [](HordeActivity& horde) { horde.PlayHordeMode(); });
        case GalleryScreen::HordeResult:
            return _activityManager->ShowHordeResults(HordeResult());
        // The odds are shown at the rectangle of the object named "Odds". It belongs to the
        // started screen, so it can't be looked up earlier. The two cards are chosen first, as the
        // odds are about them.
        case GalleryScreen::FusionOdds:
            return _activityManager->StartActivityAsync<FuseActivity>(nullptr, [](FuseActivity& fusion) {
                ChooseCardsOfDeck(fusion);
                fusion.ShowFuseOddsDialog(
                    *Engine::Rectangle::Of(*Engine::World::Current().Scenes().FindObject("Odds")));
            });
        case GalleryScreen::PackOdds:
            return ShowPackOdds();
        // A hundred made-up players go straight into the method that takes the server's response,
        // so the list is filled without an answer from a server.
        case GalleryScreen::Leaderboard:
            return _activityManager->StartActivityAsync<LeaderboardActivity>(nullptr, [](LeaderboardActivity&) {
                Engine::World::Current().Scenes().Find<LeaderboardViewController>()->OnLeaderboardResponse(
                    SomePlayers(100));
            });
        case GalleryScreen::PastDuels:
            return ShowPastDuels();
        case GalleryScreen::Visitors:
            return _activityManager->ShowPvpResults(SomeDuels(4, true), 12);
        case GalleryScreen::Inbox:
            return OpenInbox();
        case GalleryScreen::Card:
            return _activityManager->StartActivityAsync<CollectionActivity>(
                nullptr, [this](CollectionActivity& collection) { ShowCard(collection); });
        }
    }

    /// Makes one quest completed, lets one begin tomorrow and gives one no end.
    static void MoveQuests(const GameLogic::GameProgress& progress)
    {
        // The progress is handed out as constant, and the cast lets the quests be changed in
        // place, where the screens will read them.
        auto& quests = const_cast<GameLogic::QuestsState&>(*progress.QuestsState);
        // Puts another quest into an existing place and returns its state by reference, so that
        // callers can go on changing it. The place must exist in the progress, because the result
        // is dereferenced at once.
        const auto change = [&](const char* place, const char* id) -> GameLogic::QuestState& {
            GameLogic::QuestState& quest = *quests.GetQuestStateBySlotId(GameLogic::QuestSlotConfigId(place));
            quest.Id = GameLogic::QuestConfigId(id);
            return quest;
        };
        change("daily", "fire").CompleteLevel(4);
        GameLogic::QuestState& later = change("midweek", "wind");
        // 51600 seconds are 14 hours and 20 minutes from the progress's time, and the 172800
        // seconds after that are two days. Counting from the progress's time keeps the remaining
        // time the same on each opening.
        later.StartTime = progress.Time + 51600;
        later.EndTime = later.StartTime + 172800;
        change("weekly", "water");
    }

    void OpenQuest(const GameLogic::GameProgress& progress) const
    {
        // The state is looked up now and captured by value, since the callback may run after this
        // method has returned. After MoveQuests it is the changed quest, as the place stays the
        // same.
        const auto quest = progress.QuestsState->GetQuestStateBySlotId(GameLogic::QuestSlotConfigId(_questPlace));
        _activityManager->StartQuestActivity([=](QuestActivity& screen) { screen.ConfigureActivity(quest); });
    }

    void ShowCard(CollectionActivity& collection) const
    {
        // The first owned copy of the kind is shown with its real level. An id that no owned card
        // has falls through to the end and is taken for a spell at level 1, so a mistyped tower
        // would end there too.
        for (const auto& card : collection.Progress().CardsState->OwnedCards.Values()) {
            if (card->Definition.ConfigId.ToString() == _card)
                return collection.ShowCardInformationDialog(*card);
        }
        // Players don't own spells.
        _activityManager->ShowCardInformationDialog({GameLogic::SpellConfigId(_card), 1});
    }

    // Finds the product in the shop's configuration by its id, so prices and contents are those of
    // the configuration and not samples.
    static ActivityManager::Product Product(const GameLogic::GameProgress& progress, const std::string& id)
    {
        return Support::GLH::Resolve(GameLogic::ProductDefinitionId(id), progress.GetConfig()->Shop->Products);
    }

    void OpenCardPack(const GameLogic::GameProgress& progress) const
    {
        using namespace GameLogic;
        // Resolving gives a general product, but the screen needs the definition of a card pack.
        // The id must therefore be that of a pack.
        const auto pack = Product(progress, "rare_pack").As<const CardPackProductDefinition>();
        CardReceivingActivity::CardList cards;
        // The outer loop runs over the names, so the cards appear in this order and not in that of
        // the collection. Each owned copy is added: two copies of "hive" and one of "whirl" give
        // hive, hive, whirl. A kind that isn't owned is left out.
        for (const char* tower : {"hive", "whirl", "flask", "bomb"}) {
            for (const auto& card : progress.CardsState->OwnedCards.Values()) {
                if (card->Definition.ConfigId.ToString() == tower)
                    cards.Add(card);
            }
        }
        // Pack and cards are captured by value, because the callback may run when this method's
        // variables are gone.
        _activityManager->StartCardReceivingActivity(
            [=](CardReceivingActivity& receiving) { receiving.ConfigureForCardPackOpening(pack, cards); });
    }

    // Goes through the same method as a click on a card, so the screen treats the choice like the
    // player's. The deck must have at least two cards.
    static void ChooseCardsOfDeck(FuseActivity& fusion)
    {
        const GameLogic::CardsState& cards = *fusion.Progress().CardsState;
        for (int i = 0; i < 2; ++i)
            fusion.CardInCardSelectScrollClicked(*cards.OwnedCards[cards.TowerDeck[i]]);
    }

    void ShowPackOdds() const
    {
        using namespace GameLogic;
        // Two rolls for one pack: the first gives "bomb" for certain, the second one of three
        // towers with a third each. Each roll's chances add up to one, apart from rounding of the
        // thirds.
        CardRollOdds sure(1), random(3);
        for (const char* tower : {"bow", "chili", "axe"})
            random.Probabilities.Add({{TowerConfigId(tower), 1}, Fix::Ratio(1, 3)});
        sure.Probabilities.Add({{TowerConfigId("bomb"), 1}, Fix::One});
        _activityManager->ShowCardOddsCardPackDialog(
            "shop.card_pack.odds.dialog.title", "shop.card_pack.odds.dialog.message.multiple", {sure, random});
    }

    // Shared by the three cases that open the horde's screen, so that they differ only in the
    // state before it and in what happens after.
    void Configure(HordeActivity& horde) const { horde.ConfigureActivity(_allianceManager->HordeHandler(), false); }

    static Support::Ref<GameLogic::HordeResultPendingOperation> HordeResult()
    {
        const auto result = Support::New<GameLogic::HordeResultPendingOperation>();
        // The damage equals the full health of 400, so this is a horde that was beaten, and 142 of
        // the 400 are the player's share. The top players come from a fresh sample, so changes to
        // the current alliance don't show here.
        result->Stars = 3;
        result->MaxHealth = result->DamageReceived = 400;
        result->TopPlayers = SampleAlliance::Own()->HordeState->TopPlayers;
        result->PlayerDamage = 142;
        result->Contribution = 1;
        result->RewardTier = 3;
        result->Rewards = Prize();
        return result;
    }

    static Support::Ref<GameLogic::PvpResult> PastDuel(const GameLogic::GameProgress& progress)
    {
        using namespace GameLogic;
        const auto result = New<PvpResult>();
        result->Opponent = New<PlayerData>();
        result->Opponent->Name = PlayerName("Leopold");
        result->Opponent->AvatarId = AvatarConfigId("lion");
        // Both decks are optional and empty at first. They have to be created before cards can be
        // added through them.
        result->MonsterDeck.emplace();
        result->TowerDeck.emplace();
        for (const char* monster : {"rat", "boar", "crab", "wolf", "octopus", "ape", "dragon"})
            result->MonsterDeck->Add({MonsterConfigId(monster), 1});
        // The deck holds ids of the player's own cards, while the result needs definitions, so
        // each id is looked up in the collection. The monsters are a fixed list at level 1.
        for (const CardInstanceId& tower : progress.CardsState->TowerDeck)
            result->TowerDeck->Add(progress.CardsState->OwnedCards[tower]->Definition);
        return result;
    }

    void ShowPastDuels() const
    {
        // The history is built here and not taken from the progress. It must be initialised before
        // results are added.
        const auto history = Support::New<GameLogic::PvpHistory>();
        history->Init(100, INT32_MAX);
        const auto duels = SomeDuels(_duelCount, false);
        for (const auto& duel : duels)
            history->AddResult(duel);
        // The dialog is configured first and then gets the history through the method for updates,
        // as if news had arrived. The callback holds its own reference, so the history lives on
        // after this method.
        _activityManager->ShowDialog<PvpHistoryDialog>(DialogType::Normal, [=](PvpHistoryDialog& dialog) {
            dialog.ConfigureDialog();
            dialog.OnPvpHistoryUpdated(*history);
        });
    }

    void OpenInbox() const
    {
        // This mail was read a while ago.
        if (_gameProgressManager->CurrentProgress().InboxState->GetMails().Count() > 3)
            _gameProgressManager->ApplyMail("3");
        // Whether the inbox is read-only has to be known before it starts, while a mail can be
        // opened only once it is there.
        const auto configure = [this](InboxActivity& inbox) { inbox.ConfigureActivity(_isReadonly); };
        _activityManager->StartActivityAsync<InboxActivity>(configure, [this](InboxActivity& inbox) {
            // With -1 only the list is shown. 0 opens the oldest mail, and a larger number must
            // stay below the count of mails.
            if (_opened >= 0)
                inbox.OpenMail(inbox.Inbox().GetMails()[_opened]);
        });
    }

    // One prize with a card, an item and two currencies, used both by the claim dialog and by the
    // horde's results. A change here alters both screens.
    static GameLogic::Bag Prize()
    {
        using namespace GameLogic;
        Bag bag(CardConfigId(TowerConfigId("cactus")), 1);
        bag.Add(ItemConfigId(EmblemConfigId("fire_uncommon")), 6);
        return bag.Add(CurrencyType::Gold, 500).Add(CurrencyType::Gems, 30);
    }

    // Which of the following fields matter depends on this choice. The others are simply not read.
    GalleryScreen _screen {};
    // Also the id of a spell, which ShowCard assumes when no owned card matches.
    std::string _card;
    /// The shop's product that is shown.
    std::string _product;
    /// Replaces the first step of the lesson.
    TutorialStepId _step {};
    /// The number of past duels.
    int _duelCount = 7;
    /// The mail that is open, counted from the oldest.
    int _opened = -1;
    bool _isReadonly = false;
    /// The tier of the monsters' loot at the last visit, if it has changed.
    int _earlierTier = -1;
    // Makes OnStart's chosen quest screen call MoveQuests first. Without it the quests appear as
    // the progress has them.
    bool _areQuestsElsewhere = false;
    /// The place of the quest that is open.
    std::string _questPlace = "daily";
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<TutorialTracker> _tutorialTracker;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

// Makes the choice of screen and its details adjustable from outside the code, so one class serves
// all the screens. The five managers are injected and used from OnStart onwards without a check
// for null.
DESCRIBE_CLASS(OpenedScreen)
{
    describe.Field("shows", &OpenedScreen::_screen)
        .Field("card", &OpenedScreen::_card)
        .Field("product", &OpenedScreen::_product)
        .Field("step", &OpenedScreen::_step)
        .Field("duels", &OpenedScreen::_duelCount)
        .Field("opened", &OpenedScreen::_opened)
        .Field("readonly", &OpenedScreen::_isReadonly)
        .Field("earlierTier", &OpenedScreen::_earlierTier)
        .Field("questsElsewhere", &OpenedScreen::_areQuestsElsewhere)
        .Field("place", &OpenedScreen::_questPlace)
        .Inject("gameProgressManager", &OpenedScreen::_gameProgressManager)
        .Inject("tutorialTracker", &OpenedScreen::_tutorialTracker)
        .Inject("activityManager", &OpenedScreen::_activityManager)
        .Inject("allianceManager", &OpenedScreen::_allianceManager)
        .Inject("configurationManager", &OpenedScreen::_configurationManager);
}

} // namespace Client
