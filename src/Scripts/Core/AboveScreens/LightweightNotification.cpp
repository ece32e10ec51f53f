/*
 * Binds the notice's label by name and requires the CanvasGroup that SetAlpha looks up.
 */
#include "Core/AboveScreens/LightweightNotification.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(LightweightNotification)
{
    describe.Field("text", &LightweightNotification::_text).Requires<Engine::CanvasGroup>();
}

} // namespace Client
