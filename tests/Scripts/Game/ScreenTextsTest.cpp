#include "Core/Connection/ServerSettings.h"
#include "Engine/Interface/Image.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Scripts/CommonUI/ReadScreen.h"
#include "SharedScripts/Support/StoredText.h"

#include <map>
#include <regex>

using namespace Client;

namespace {

/// A screen as the pages of the gallery open it, for somebody whose cards and levels are always the same.
class ShownScreen : public Engine::TestWorld {
public:
    ShownScreen(const std::string& player, const std::string& screen)
    {
        UseContent();
        Part<ServerSettings>().Pin = std::string(64, '0');
        QorCore::Language::Load(QorCore::LanguageType::English);
        const std::string registry
            = "Registry + Registry components=[Player Screens :Configuration/ConfigurationManager]";
        const std::string canvas = "Canvas :overlay/main-canvas";
        AddFile("Scripts/Page.tree",
            registry + "\nPlayer :offline-player " + player + " + OpenedScreen shows=" + screen + "\n" + canvas);
        Scenes().SetList({"Scripts/Page"});
        Scenes().Load(0);
        Rest(4);
    }

    void Rest(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05)
            Frame(0.05);
    }
    std::string Read(const std::string& part)
    {
        const Engine::SceneObject* const shown = Scenes().FindObject(part);
        return shown ? ReadScreen(*shown) : "nothing\n";
    }
    void Tap(const std::string& text)
    {
        for (const QorCore::QorTextUI* shown : Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return Engine::Finger(*this).Tap(shown->GetRectangle().WorldArea().Center());
        }
        ADD_FAILURE() << "Nothing says " << text;
    }
};

} // namespace

/// The file beside this one has all that players read there, from the pictures of a card to the gray buttons. The
/// numbers of cards are left out: they change with the balance, and CardStats.txt has known ones.
TEST(ScreenTexts, AreThoseThatAreWrittenDown)
{
    struct Page {
        const char* Title;
        const char* Player;
        const char* Screen;
        std::vector<const char*> Parts;
        bool HasNumbers = true;
    };
    static constexpr const char* Collector = "levelsWon=24 allCards=true";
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
        {"A story", "levelsWon=2 lesson=OnboardingChestCollection", "Home", {"Story"}},
    };
    // All but those that say how often a picture is seen: "[waystar] x3".
    const std::regex number("([^x0-9.])[0-9][0-9.]*");
    std::string text;
    for (const Page& page : pages) {
        text += std::string(text.empty() ? "" : "\n") + "== " + page.Title + "\n";
        ShownScreen screen(page.Player, page.Screen);
        for (const char* part : page.Parts) {
            const std::string read = screen.Read(part);
            text += page.HasNumbers ? read : std::regex_replace(read, number, "$1#");
        }
    }
    Support::ExpectStored(text, "tests/Scripts/Game/ScreenTexts.txt");
}

TEST(ScreenTexts, SayWhenALockedTabOpens)
{
    ShownScreen collection("levelsWon=5", "Collection");
    collection.Tap("Monsters");
    collection.Rest(0.3);
    EXPECT_NE(collection.Read("Canvas").find("Opens at level 8"), std::string::npos);
}

TEST(PressedCard, ShrinksWithAllThatLiesOnIt)
{
    ShownScreen collection("levelsWon=24 allCards=true", "Collection");
    const Engine::SceneObject& card = *collection.Scenes().FindObject("Face")->Parent();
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
    collection.Rest(0.2);
    for (const auto& [name, width] : widths())
        EXPECT_NEAR(width, before.at(name) * 0.92f, 0.5f) << name;
    finger.Release();
}
