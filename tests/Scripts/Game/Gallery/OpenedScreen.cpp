#include "Core/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Support/Enum.h"

namespace Client {

enum class GalleryScreen { Home };
ENUM_NAMES(GalleryScreen, Home)

/// Opens one of the game's screens for the offline player on its object.
class OpenedScreen final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OpenedScreen, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        _activityManager->InitializeOverlay();
        switch (_screen) {
        case GalleryScreen::Home:
            return _activityManager->StartHomeActivity();
        }
    }

private:
    GalleryScreen _screen {};
    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(OpenedScreen)
{
    describe.Field("shows", &OpenedScreen::_screen).Inject("activityManager", &OpenedScreen::_activityManager);
}

} // namespace Client
