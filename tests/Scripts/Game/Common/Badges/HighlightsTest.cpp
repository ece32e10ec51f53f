/*
 * Runs a game against a real server process and reads the numbers on its badges after each change.
 * News reports only the badges that differ from its previous call, so each expected text is a
 * difference, and moving or dropping a call changes what later ones return. Push, Pay, Send and
 * SendChat bring something from the server, wait until it has arrived and end with News. The tests
 * follow the badges through mails, hordes, chat, reloaded progress, new rules and restarts.
 */
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/SecretStore.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Common/Badges/HighlightIndicator.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Scripts/Core/PlayedGame.h"
#include "Support/GLH.h"

using namespace Client;
using namespace GameLogic;
using enum GameLogic::HighlightType;

namespace {

/// A scene with a badge for each type, called after it.
std::string Badges()
{
    // Shown relies on this layout: it finds a badge by the name of its type and takes the first
    // child as the mark, whose text is the number.
    std::string scene;
    for (const auto& type : EnumInfoOf(HighlightType()).Members())
        scene += type.Name + " + HighlightIndicator types=[" + type.Name
            + "] mark=Mark count=Mark\n    Mark active=false" + " + Rectangle + QorTextUI font=fonts/display\n";
    return scene;
}

/// The server's player has finished the lessons and owns some of everything. Their next level is a milestone and brings
/// the starter offer, and their first quest brings something into the shop.
Ref<Networking::ClientConfigAndId> MakeRules()
{
    const auto rules = GameServer::MakeConfiguration();
    rules->OtherConfigId = 5;
    LogicConfiguration& logic = *rules->OtherConfig->Logic;
    // Changes the configuration in place, so this must happen before the server is started with
    // it.
    logic.Progression->MilestoneRewards[1]->LevelId = LevelConfigId("main2");
    logic.Quests->QuestRotations[0]->IntroQuest = QuestConfigId("q.Fire");
    return rules;
}

class HighlightsTest : public testing::Test {
protected:
    void StartGame()
    {
        // The old game must be gone before the next one is built on the same device; assigning
        // alone would build the new one first.
        Game = nullptr;
        // Forgetting the old numbers makes the next News list each badge that isn't 0.
        _shown.Clear();
        Game = std::make_unique<PlayedGame>(Device, Server.Port(), Server.Pin(), AllManagers, Badges());
        // Points into the game, so it has to be renewed with each one and is invalid after
        // LeaveGame.
        Highlights = &Game->Get<HighlightManager>();
        Game->PlayFor(0.1);
    }
    /// Ends the game and keeps what was saved.
    void LeaveGame()
    {
        // Lets the server catch up first; the pause then makes the game save.
        Game->PlayUntilSynced();
        Game->World.Part<Engine::Host>().SetPaused(true);
        Game = nullptr;
    }

    /// The number on the badge; 0 while it is hidden.
    int Shown(const std::string& badge) const
    {
        const auto badges = Game->World.Scenes().FindAll<HighlightIndicator>();
        // Expects the name of an existing type, since the result is used without a check.
        const auto found = std::ranges::find(badges, badge, [](auto* badge) { return badge->Object().Name(); });
        const Engine::SceneObject& mark = (*found)->Object().Child(0);
        // Large numbers are written with commas. Without this, stoi would read "1,500" as 1.
        const std::string count = Support::ReplaceAll(mark.Require<QorCore::QorTextUI>().Text(), ",", "");
        return mark.IsActive() ? std::stoi(count) : 0;
    }
    /// The badges that show another number than the last time.
    std::string News()
    {
        std::string news;
        // The order of the enum is also the order in the expected texts.
        for (const auto& type : EnumInfoOf(HighlightType()).Members()) {
            const int count = Shown(type.Name);
            // A badge without an earlier number counts as 0.
            if (count != Support::GLH::Lookup(type.Name, _shown))
                news += type.Name + " " + std::to_string(count) + " ";
            _shown.Set(type.Name, count);
        }
        return news;
    }

    std::string Push(const Ref<PendingOperation>& operation)
    {
        Game->PlayUntilSynced();
        Server.Push({operation});
        bool isApplied = false;
        // Subscribes before the game plays on, so the event can't be missed.
        const int token = Game->Player.PendingOperationApplied.Subscribe([&](const auto&) { isApplied = true; });
        Game->PlayUntil([&] {
            Game->Player.KeepAlive();
            return isApplied;
        });
        // The handler refers to the local isApplied and must not outlive this call.
        Game->Player.PendingOperationApplied.Unsubscribe(token);
        Game->PlayFor(0.1);
        return News();
    }
    // An empty bag takes nothing, which lets Send use this purely as a signal that earlier
    // messages are through.
    std::string Pay(const Bag& cost) { return Push(New<ApplyCostPendingOperation>("", cost)); }

    std::string Send(const Networking::ServerToClientMessage& message)
    {
        Server.Send(message);
        // After the answer to this operation the message has arrived, too.
        return Pay({});
    }
    /// The player's alliance with everything that was said there, as the server sends it after each login.
    std::string SendChat(const std::vector<std::pair<BsonObjectId, int>>& playersAndTimes)
    {
        Networking::UpdateAllianceDataNotification alliance;
        alliance.Alliance = New<AllianceDataForOwnAlliance>();
        alliance.Alliance->Id = 7;
        // The alliance goes ahead of its chat, and the messages bear its id. It has no horde, so a
        // horde sent earlier isn't part of it.
        Server.Send(alliance);
        Networking::RefreshAllianceChatMessagesNotification chat;
        for (const auto& [player, time] : playersAndTimes) {
            auto& message = chat.Messages.emplace_back();
            message.PlayerId = player;
            message.Avatar = AvatarConfigId("avatar_mage");
            message.Time = time;
            message.Text = "Hello";
            message.AllianceId = alliance.Alliance->Id;
        }
        return Send(chat);
    }

    // Game is declared after Server and Device and therefore ends before them.
    GameServer::ServerProcess Server {*MakeRules(), {"--seasoned", "1"}};
    Engine::DataFolder Device {""};
    std::unique_ptr<PlayedGame> Game;
    HighlightManager* Highlights = nullptr;

private:
    Support::IndexedDictionary<std::string, int> _shown;
};

} // namespace

TEST_F(HighlightsTest, ShowWhatHappensInTheRealProgress)
{
    StartGame();
    EXPECT_EQ(News(), "LevelUpAvailable 49 FuseAvailable 1 NewQuest 1 NewShopItem 1 TokenCardPack 1500 ");
    // Asks for the progress each time, because a copy from the server can replace it during the
    // test.
    const auto player = [&]() -> const GameProgress& { return Game->Player.CurrentProgress(); };

    const auto gift = New<DonationMail>();
    gift->Id = "gift";
    gift->Donations = Bag(CardConfigId(TowerConfigId("t.Fire.Common")), 1);
    gift->Donations.Add(CardConfigId(MonsterConfigId("m.Fire.Common")), 1);
    gift->Donations.Add(CurrencyType::BasicRareCardToken, 2);
    const auto mail = New<IncomingMailPendingOperation>();
    mail->NewMail = gift;
    // Until the mail is applied, only its own badge changes.
    EXPECT_EQ(Push(mail), "NewMail 1 ");
    Game->Player.ReadMail("gift");
    Game->Player.ApplyMail("gift");
    // The two new cards can be levelled up, 49 + 2 = 51, and the tokens grow from 1500 to 1502.
    EXPECT_EQ(News(), "NewTower 1 NewMonster 1 LevelUpAvailable 51 TokenCardPack 1502 NewMail 0 ");
    // Remove takes away a single entry by its key, here the donated tower, whereas Clear empties
    // the whole type.
    Highlights->Remove(NewTower, player().CardsState->OwnedTowers().Keys().ToList().Last().ToString());
    Highlights->Clear(NewMonster);
    EXPECT_EQ(News(), "NewTower 0 NewMonster 0 ");

    Bag rest(CurrencyType::Gold, player().Gold());
    rest.Add(CurrencyType::FuseCoin, player().FuseCoins());
    rest.Add(CurrencyType::BasicCommonCardToken, 499);
    // Without gold no card can be levelled up, and without coins nothing can be fused. Of the
    // tokens, 1502 - 499 = 1003 remain.
    EXPECT_EQ(Pay(rest), "LevelUpAvailable 0 FuseAvailable 0 TokenCardPack 1003 ");

    Networking::UpdateAllianceDataNotification alliance;
    alliance.Alliance = New<AllianceDataForOwnAlliance>();
    alliance.Alliance->Id = 7;
    alliance.Alliance->HordeState = New<HordeState>();
    alliance.Alliance->HordeState->InstanceId = HordeInstanceId(1);
    alliance.Alliance->HordeState->ConfigId = HordeConfigId("horde");
    alliance.Alliance->HordeState->EscapeTime = player().Time + 3600;
    // Health and damage are both still 0 here, which counts as beaten.
    EXPECT_EQ(Send(alliance), "") << "It is dead";
    alliance.Alliance->HordeState->MaxHealth = 10;
    EXPECT_EQ(Send(alliance), "NewHorde 1 ");
    Highlights->Clear(NewHorde);
    EXPECT_EQ(News(), "NewHorde 0 ");
    EXPECT_EQ(Send(alliance), "") << "The same one";
    // The instance id stays the same; the later escape time alone makes the horde new again.
    alliance.Alliance->HordeState->EscapeTime += 3600;
    EXPECT_EQ(Send(alliance), "NewHorde 1 ");
    alliance.Alliance->HordeState->DamageReceived = 10;
    // The damage of 10 reaches the health of 10.
    EXPECT_EQ(Send(alliance), "NewHorde 0 ") << "It is beaten";

    // The player's own messages don't count.
    EXPECT_EQ(SendChat({{BsonObjectId::Debug(), 10}, {Game->Connector->PlayerId(), 20}}), "UnreadAllianceMessages 1 ");
    // Only the message of time 30 is sent, yet the count rises from 1 to 2: a refresh adds to what
    // is known.
    EXPECT_EQ(SendChat({{BsonObjectId::Debug(), 30}}), "UnreadAllianceMessages 2 ");
    const Networking::UpdateAllianceDataNotification thrownOut;
    EXPECT_EQ(Send(thrownOut), "UnreadAllianceMessages 0 ");
    // Leaving hid the unread messages without forgetting them. Once the alliance is back, those of
    // times 10 and 30 count again.
    EXPECT_EQ(SendChat({{BsonObjectId::Debug(), 30}}), "UnreadAllianceMessages 2 ");
    Game->Get<AllianceManager>().AllianceChatHistory().MarkMessagesAsSeen();
    EXPECT_EQ(News(), "UnreadAllianceMessages 0 ");

    // The chest fills while its badge is shown.
    Game->World.Frame(7200);
    Game->World.Frame();
    // Two hours may move other badges too, so only the beginning is compared.
    EXPECT_TRUE(News().starts_with("MonsterLootFull 1 "));

    // As if the player had won the level, which also gives gold and opens the second quest.
    const_cast<GameProgress&>(player()).CompleteMainLevel();
    Game->World.Frame(1);
    EXPECT_EQ(News(), "LevelUpAvailable 24 NewOffer 1 NewQuest 2 MilestoneRewardAvailable 1 ");
    Highlights->Remove(NewOffer, "starter_offer");
    EXPECT_EQ(News(), "NewOffer 0 ");

    // The server's copy replaces that. What the player reads before it arrives stays read.
    Game->Player.Confuse();
    ChatHistory& chat = Game->Get<AllianceManager>().AllianceChatHistory();
    // Added and read while the server's copy is still on its way. The News below must not mention
    // unread messages.
    chat.AddMessages({ChatMessage(ChatMessageType::Horde, 40, "The horde is beaten!")});
    chat.MarkMessagesAsSeen();
    Game->PlayUntil([&] { return Game->Reasons.size() > 1; });
    // What the victory brought is taken back: level-ups fall from 24 to 0 and quests from 2 to 1.
    // The offer is missing here because its badge was at 0 already.
    EXPECT_EQ(News(), "LevelUpAvailable 0 MonsterLootFull 0 NewQuest 1 MilestoneRewardAvailable 0 ");

    // A new configuration makes levels cheaper.
    const auto rules = MakeRules();
    // Another id lets the wait below recognise the new rules.
    rules->OtherConfigId = 6;
    for (const auto& cost : rules->OtherConfig->Logic->Progression->CardLevelUp->LevelUpCosts)
        cost->GoldCost = 0;
    Server.Configure(*rules);
    Game->PlayUntil([&] { return player().ConfigId == rules->ConfigId(); });
    // The player has no gold left, so a cost of 0 is what opens all 49 + 2 cards.
    EXPECT_EQ(News(), "LevelUpAvailable 51 ");
}

TEST_F(HighlightsTest, AreHiddenWhileTheCauldronIsLocked)
{
    StartGame();
    News();
    // Alters the rules behind the game's back, so the badge has to be marked for a new count by
    // hand.
    Game->Player.CurrentProgress().GetConfig()->FusionConfiguration->LevelUnlocked = 1000;
    Highlights->MarkDirty({FuseAvailable});
    EXPECT_EQ(News(), "FuseAvailable 0 ");
}

TEST_F(HighlightsTest, AreTheSameAfterARestart)
{
    StartGame();
    News();
    // These two changes make the saved state differ from that of a new player, who would have the
    // quest and not the offer.
    Highlights->Clear(NewQuest);
    Highlights->Add(NewOffer, "starter_offer");
    SendChat({{BsonObjectId::Debug(), 10}});
    Game->Get<AllianceManager>().AllianceChatHistory().MarkMessagesAsSeen();
    SendChat({{BsonObjectId::Debug(), 20}});
    // Takes note of the unread message, so that the same chat after the reconnection gives no
    // news.
    News();
    const std::string before = "LevelUpAvailable 49 FuseAvailable 1 NewOffer 1 NewShopItem 1 TokenCardPack 1500 ";

    // The server sends the whole chat again.
    Server.Link.Cut();
    Game->PlayUntil([&] { return !Game->Connector->MainServiceConnected(); });
    Server.Link.Mend();
    Game->PlayUntil([&] { return Game->Connector->MainServiceConnected(); });
    EXPECT_EQ(SendChat({{BsonObjectId::Debug(), 10}, {BsonObjectId::Debug(), 20}}), "");
    LeaveGame();
    StartGame();
    // The chat isn't mentioned yet, because the server hasn't sent it to the new game.
    EXPECT_EQ(News(), before);
    // Of the two messages, the one of time 10 was read before the restart and stays so.
    EXPECT_EQ(SendChat({{BsonObjectId::Debug(), 10}, {BsonObjectId::Debug(), 20}}), "UnreadAllianceMessages 1 ");
    LeaveGame();

    // Another account on this device starts without seen things.
    Engine::SecretStore(Device, Device.Path() / "keys").Delete();
    StartGame();
    const std::string ofNewPlayer = "LevelUpAvailable 49 FuseAvailable 1 NewQuest 1 NewShopItem 1 TokenCardPack 1500 ";
    EXPECT_EQ(News(), ofNewPlayer);
    // Stored highlights are filed under the player's id, which replaces % in the damaged texts.
    const std::string player = Game->Connector->PlayerId().ToString();
    LeaveGame();

    for (const std::string damaged : {"{", R"({"%":[{"highlightType":"Unheard"}]})", ""}) {
        // Written between two games: the one before has finished saving, and the next reads this
        // at its start.
        Engine::PreferenceStore preferences(Device);
        preferences.SetString("HighlightManager", Support::ReplaceAll(damaged, "%", player));
        preferences.Save();
        StartGame();
        EXPECT_EQ(News(), ofNewPlayer) << damaged;
        // A complaint is expected in the log exactly when the stored text isn't empty. In each
        // case the badges start as for a new player.
        EXPECT_EQ(Game->Log.Take().find("The stored highlights can't be read") == std::string::npos, damaged.empty());
        LeaveGame();
    }
}
