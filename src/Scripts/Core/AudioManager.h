#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ActivityManager;

/// Applies the player's volumes and plays the music of the current screen.
class AudioManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AudioManager, QorCore::QorBehaviour);

public:
    void PostAwake() override;

protected:
    void OnStart() override;

private:
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
