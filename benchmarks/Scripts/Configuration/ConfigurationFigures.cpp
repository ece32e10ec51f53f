#include "Configuration/ConfigurationManager.h"
#include "Engine/Files/ShippedFiles.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Settings.h"
#include "Figures.h"
#include "QorCore/Language/Language.h"

using namespace Client;

namespace {

/// The game with its own configuration, which a first start has stored.
class StartedGame {
public:
    StartedGame()
    {
        _world.Part<Engine::Settings>().ContentFolders = Engine::HeadlessWorld::ContentFolders();
        _world.UseContent();
        QorCore::Language::Load(QorCore::LanguageType::English);
        Keep(Manager.ClientConfiguration());
    }

private:
    Engine::HeadlessWorld _world;

public:
    ConfigurationManager Manager;
};

/// From the cache to the rules and texts in force.
const AddFigure startFigure("configuration.start-ms", "ms", [] {
    const StartedGame game;
    return SecondsPerCall({[] { Keep(ConfigurationManager().ClientConfiguration()); }})[0] * 1000;
});

/// The server changes a text, until that is stored and in force.
const AddFigure updateFigure("configuration.update-ms", "ms", [] {
    StartedGame game;
    ClientConfigAndId texts;
    texts.LanguageOverridesConfig = Support::New<Networking::LanguageOverridesConfiguration>();
    texts.LanguageOverridesConfig->Overrides.emplace().Add("English", {.OverrideEntries = {{"home.title", "Hello"}}});
    return SecondsPerCall({[&] {
        ++texts.LanguageOverridesConfigId;
        game.Manager.UpdatePendingConfigurations(texts, 0, true);
    }})[0]
        * 1000;
});

} // namespace
