#include "Core/Screens/ActivityManager.h"
#include "Engine/HeadlessWorld.h"
#include "Figures.h"
#include "QorCore/Language/Language.h"

using namespace Client;

namespace {

/// The whole interface over the cards of a player who owns all of them and never reaches a server.
class GameWithAllCards {
public:
    GameWithAllCards()
    {
        _world.UseContent();
        QorCore::Language::Load(QorCore::LanguageType::English);
        _world.Scenes().SetList({"Scripts/Game/Gallery/Collection"});
        _world.Scenes().Load(0);
        RunFrames(120);
    }

    ActivityManager& Screens() { return *_world.Scenes().Find<ActivityManager>(); }

    /// The milliseconds of the longest frame while something opens, which players feel as a hitch. It opens several
    /// times, and each frame counts with its fastest run, since a busy machine disturbs single frames.
    double DearestFrame(const std::function<void()>& open, const std::function<void()>& close)
    {
        // Together less than a second, because the player's state is updated once a second.
        constexpr int Rounds = 40, Frames = 23;
        std::array<double, Frames> best;
        best.fill(INFINITY);
        for (int round = 0; round < Rounds; ++round) {
            for (int frame = 0; frame < Frames; ++frame) {
                const double seconds = SecondsOf([&] {
                    if (frame == 0)
                        open();
                    _world.Frame();
                });
                best[size_t(frame)] = std::min(best[size_t(frame)], seconds);
            }
            close();
            RunFrames(Frames);
        }
        return *std::max_element(best.begin(), best.end()) * 1000;
    }

private:
    void RunFrames(int count)
    {
        for (int i = 0; i < count; ++i)
            _world.Frame();
    }

    Engine::HeadlessWorld _world;
};

const AddFigure dialogFigure("screens.dialog-ms", "ms", [] {
    GameWithAllCards game;
    return game.DearestFrame([&] { game.Screens().ShowGemSpendConfirmationDialog(10, nullptr); },
        [&] { game.Screens().ResumeParentActivity(); });
});

/// The player has just seen the screen.
const AddFigure returnFigure("screens.return-ms", "ms", [] {
    GameWithAllCards game;
    return game.DearestFrame(
        [&] { game.Screens().StartCollectionActivity(); }, [&] { game.Screens().StartHomeActivity(); });
});

} // namespace
