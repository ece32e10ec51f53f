#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Math/Vector2.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class ActivityManager;

enum class ActivityStatus { Inactive, Suspended, Active };
ENUM_NAMES(ActivityStatus, Inactive, Suspended, Active)

/// What of the main menu lies over a screen.
enum class OverlayLayoutMode { Hidden, MainMenu };
ENUM_NAMES(OverlayLayoutMode, Hidden, MainMenu)

/// The base of every screen. The activity manager makes it when it is first opened and leads it through its life;
/// what the player sees is its view, the template "Activities/<Name>View".
class Activity : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Activity, QorCore::QorBehaviour);

public:
    ActivityStatus Status = ActivityStatus::Inactive;

    // What kind of screen it is.

    virtual std::string ActivityName() const;
    /// Hides everything beneath.
    virtual bool IsFullScreen() const { return true; }
    /// Takes the place of all other screens.
    virtual bool IsRootActivity() const { return false; }
    virtual Client::OverlayLayoutMode OverlayLayoutMode() const { return OverlayLayoutMode::Hidden; }
    virtual QorCore::PlaylistType PlaylistType() const { return QorCore::PlaylistType::SameAsPrevious; }
    virtual bool HandlesServerWait() const { return false; }
    virtual bool PauseGameTime() const { return false; }

protected:
    Engine::Handle<Client::ActivityManager> ActivityManager;
};

} // namespace Client
