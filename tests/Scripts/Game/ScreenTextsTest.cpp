/*
 * Guards what the screens say and how a pressed card looks. The first test opens one screen after
 * another, each with its own player, and joins the texts of chosen parts into one long text, which
 * is compared with a stored file. The second measures the pictures of a card before and during a
 * press. Both work on a ShownScreen.
 */
#include "Engine/Interface/Image.h"
#include "Engine/Pointer/Finger.h"
#include "Scripts/Game/ShownScreen.h"
#include "SharedScripts/Support/StoredText.h"

#include <map>
#include <regex>

using namespace Client;

/// The file beside this one has all that players read there, from the pictures of a card to the gray buttons. The
/// numbers of cards are left out: they change with the balance, and CardStats.txt has known ones.
TEST(ScreenTexts, AreThoseThatAreWrittenDown)
{
    // One section of the stored file. Player and Screen describe the state to open, and Parts
    // names the objects whose texts are read, in this order. The last two fields have defaults, so
    // a row that needs another Opener must also spell out HasNumbers.
    struct Page {
        const char* Title;
        const char* Player;
        const char* Screen;
        std::vector<const char*> Parts;
        bool HasNumbers = true;
        const char* Opener = "OpenedScreen";
    };
    static constexpr const char* Collector = "levelsWon=24 allCards=true";
    // The rows appear in the file in this order. Adding, moving or renaming one changes the stored
    // text as well.
    const Page pages[] = {
        {"A tower that can rise", Collector, "Card card=chili", {"CardInformationDialog"}, false},
        {"A tower that lacks emblems", Collector, "Card card=battery", {"CardInformationDialog"}, false},
        {"A monster", Collector, "Card card=boar", {"CardInformationDialog"}, false},
        {"A spell", Collector, "Card card=storm", {"CardInformationDialog"}, false},
        {"What a fusion may bring", Collector, "FusionOdds", {"CardOddsFusionDialog"}},
        {"What a pack may hold", Collector, "PackOdds", {"CardOddsCardPackDialog"}},
        {"A refused fusion", Collector, "RefusedFusion", {"Says", "Foot"}},
        {"Before a duel", "levelsWon=24 lesson=PvpUnlocked", "Duel", {"Opposite", "Winner", "Column", "Play"}},
        {"A quest", "levelsWon=9 questLevelsWon=1", "Quest", {"QuestView"}, false},
        {"All quests", "levelsWon=10", "Quests questsElsewhere=true", {"QuestListView"}, false},
        {"A member of the alliance", "levelsWon=24", "AllianceMember", {"AllianceMemberDialog"}},
        {"Who belongs to the alliance", "levelsWon=24", "Members", {"Joined"}, true, "OpenedAlliance"},
        {"The horde", "levelsWon=24", "Horde", {"Health", "Tag", "Attackers"}},
        {"The camp before the next horde", "levelsWon=24", "HordeWaiting", {"HordeView"}},
        {"What became of a horde", "levelsWon=24", "HordeResult", {"HordeResultDialog"}},
        {"The best players", "levelsWon=24", "Leaderboard", {"Road", "1", "3", "4"}},
        {"Past duels", "levelsWon=24", "PastDuels duels=3", {"PvpHistoryDialog"}},
        {"Before the first duel", "levelsWon=24", "PastDuels duels=0", {"PvpHistoryDialog"}},
        {"Visitors", "levelsWon=24", "Visitors", {"Sum", "1"}},
        {"Mails", "levelsWon=24 mails=7", "Inbox", {"Safe"}},
        {"No mails", "levelsWon=24", "Inbox", {"Safe"}},
        {"The packs of the shop", "levelsWon=24 tokens=2", "Shop", {"Packs"}},
        {"Currencies and energy", "levelsWon=24", "ShopResources", {"Resources"}},
        {"Some gold", "levelsWon=24", "Product product=gold_satchel", {"ShopEntryDetailsDialog"}},
        {"The first offer", "levelsWon=24", "Offer", {"OfferDialog"}},
        {"A letter", "levelsWon=24 mails=7", "Inbox opened=6", {"MailDialog"}},
        {"A letter with a link", "levelsWon=24 mails=7", "Inbox opened=4", {"MailDialog"}},
        {"A letter to somebody who was banned", "levelsWon=24 mails=7", "Inbox opened=6 readonly=true", {"MailDialog"}},
        {"A claimed parcel", "levelsWon=24 mails=7", "Inbox opened=3", {"MailDialog"}},
        {"A parcel", "levelsWon=24 mails=7", "Inbox opened=5", {"MailDialog"}},
        {"A parcel to somebody who was banned", "levelsWon=24 mails=7", "Inbox opened=5 readonly=true", {"MailDialog"}},
        {"Two accounts", "levelsWon=24", "Accounts", {"SwitchAccountsDialog"}, true, "OpenedOptions"},
        {"The other account goes", "levelsWon=24", "KeepThis", {"AccountCompareDialog"}, true, "OpenedOptions"},
        {"This account goes", "levelsWon=24", "TakeOther", {"AccountCompareDialog"}, true, "OpenedOptions"},
        {"A story", "levelsWon=2 lesson=OnboardingChestCollection", "Home", {"Story"}},
    };
    // All numbers but those that count pictures: "[waystar] x3".
    const std::regex number("([^x0-9.])[0-9][0-9.,]*");
    std::string text;
    for (const Page& page : pages) {
        // An empty line separates the sections, but none comes before the first.
        text += std::string(text.empty() ? "" : "\n") + "== " + page.Title + "\n";
        // Each page gets a new screen, so nothing is left over from the one before.
        ShownScreen screen(page.Player, page.Screen, page.Opener);
        for (const char* part : page.Parts) {
            const std::string read = screen.Read(part);
            // "Costs 1,200 gold" becomes "Costs # gold", while "x3" stays. In "x12" the 2 stays
            // too, because a digit is no valid character before a number. The character in front
            // is put back by $1; a number at the very start of a part has none and is kept.
            text += page.HasNumbers ? read : std::regex_replace(read, number, "$1#");
        }
    }
    Support::ExpectStored(text, "tests/Scripts/Game/ScreenTexts.txt");
}

TEST(PressedCard, ShrinksWithAllThatLiesOnIt)
{
    ShownScreen collection("levelsWon=24 allCards=true", "Collection");
    // The card is the parent of its face, so its other pictures are measured as well.
    const Engine::SceneObject& card = *collection.Scenes().FindObject("Face")->Parent();
    // Gives the width of each active picture by name. Pictures that share a name share one entry,
    // and the last one found counts.
    const auto widths = [&] {
        std::map<std::string, float> all;
        for (const Engine::Image* image : card.GetAllInChildren<Engine::Image>()) {
            if (image->Object().IsActive())
                all[image->Name()] = image->GetRectangle().WorldArea().Size.X;
        }
        return all;
    };
    const auto before = widths();
    Engine::Finger finger(collection);
    finger.Press(Engine::Rectangle::Of(card)->WorldArea().Center());
    // The finger stays down while the card shrinks and is measured. It is released only at the
    // end.
    collection.Rest(0.2);
    // A picture 200 wide has to measure 184 now, give or take half a unit. One that shows up only
    // during the press makes at() throw, which fails the test.
    for (const auto& [name, width] : widths())
        EXPECT_NEAR(width, before.at(name) * 0.92f, 0.5f) << name;
    finger.Release();
}
