/*
 * Times two things on the alliance screen: opening it, and scrolling its chat. Both figures use an
 * offline game whose constructor puts an alliance with 200 chat messages and the full number of
 * members straight into the manager, so no server has to answer. Opening is timed on a new game in
 * each round, while scrolling opens the screen once and then times single frames.
 */
#include "Engine/Widgets/ScrollView.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/Chat/ChatList.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "OfflineGame.h"

using namespace Client;

namespace {

/// The game of a talkative member of a full alliance.
class MembersGame : public OfflineGame {
public:
    MembersGame()
    {
        using namespace GameLogic;
        auto& manager = Get<AllianceManager>();
        manager.CurrentAlliance = New<AllianceDataForOwnAlliance>();
        manager.CurrentAlliance->Id = 7;
        manager.CurrentAlliance->Name = "Soup & Swords";
        ChatHistory::MessageList lines;
        for (int i = 0; i < 200; ++i) {
            AllianceChatMessage message;
            message.Time = 1 + i;
            message.PlayerId = BsonObjectId::Debug();
            message.Text = "The soup is on the left, the swords are on the right, and somebody has taken my spoon.";
            lines.Add(ChatMessage(ChatMessageType::User, message));
        }
        manager.AllianceChatHistory().AddMessages(lines);
        AllianceManager::MemberList members;
        for (int i = 0; i < manager.AllianceConfig().MaxMemberCount; ++i) {
            const auto member = New<AllianceMember>();
            // Counting from 100 keeps the number at three digits for up to 900 members, so that
            // each id is different but equally long.
            member->Id = BsonObjectId("5c0ffee00000000000000" + std::to_string(100 + i));
            member->Name = PlayerName("Marmalade");
            members.Add(member);
        }
        manager.AllianceMembersUpdated(members);
    }

    void OpenAlliance()
    {
        Get<ActivityManager>().StartAllianceActivity();
        Await<AllianceActivity>();
    }
};

const AddFigure openAllianceFigure("alliance.open-ms", "ms",
    [] { return Calmest<MembersGame>([](MembersGame&) {}, [](MembersGame& game) { game.OpenAlliance(); }); });

const AddFigure scrollFigure("alliance.scroll-frame-ms", "ms", [] {
    MembersGame game;
    game.OpenAlliance();
    auto& chat = game.Get<ChatList>().Object().Require<Engine::ScrollView>();
    int frame = 0;
    return SecondsPerCall({[&] {
        // The position moves before each frame, so no frame is timed with a list at rest. The
        // first call sets 1/500, the 499th sets 499/500, and the 500th jumps back to 0.
        chat.SetNormalizedPosition(Engine::Axis::Vertical, float(++frame % 500) / 500);
        game.Frame();
    }})[0]
        * 1000;
});

} // namespace
