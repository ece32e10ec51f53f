/*
 * Shows the small map of one battlefield, using the configuration manager that is injected into
 * the component. On start it points the world's settings at the content folders and then lets the
 * preview build itself from the theme, the battlefield id and the choice between duel and level.
 */
#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Settings.h"
#include "Game/BattleField/LevelPreview.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Shows the map of a battlefield of the game in a theme.
class ShippedLevelPreview final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ShippedLevelPreview, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        // This changes the settings of the whole current world, not just of this object, and comes
        // first so that the folders are known when Init runs.
        Engine::World::Current().Part<Engine::Settings>().ContentFolders = Engine::HeadlessWorld::ContentFolders();
        _map->Init(*_configurationManager, _theme, GameLogic::BattlefieldConfigId(_battlefield), _isPvp);
    }

private:
    Engine::Handle<LevelPreview> _map;
    Engine::Handle<ConfigurationManager> _configurationManager;
    std::string _battlefield;
    GameLogic::LevelTheme _theme {};
    bool _isPvp = false;
};

DESCRIBE_CLASS(ShippedLevelPreview)
{
    // The data call the last choice "duel", while the member that takes it is _isPvp.
    describe.Field("map", &ShippedLevelPreview::_map)
        .Field("battlefield", &ShippedLevelPreview::_battlefield)
        .Field("theme", &ShippedLevelPreview::_theme)
        .Field("duel", &ShippedLevelPreview::_isPvp)
        .Inject("configurationManager", &ShippedLevelPreview::_configurationManager);
}

} // namespace Client
