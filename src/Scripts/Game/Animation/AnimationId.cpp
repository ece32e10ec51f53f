/*
 * Maps the index of an animation layer to the id of its speed parameter. Only layers 0 and 1 have
 * one.
 */
#include "Game/Animation/AnimationId.h"

#include "Support/QorLog.h"

namespace Client {

int AnimationId::GetStateSpeedParameter(int animationLayerIndex)
{
    switch (animationLayerIndex) {
    case 0:
        return StateSpeedParameter0;
    case 1:
        return StateSpeedParameter1;
    default:
        Support::QorLog::Warn(
            "Unavailable state speed parameter for animation layer " + std::to_string(animationLayerIndex));
        return -1;
    }
}

} // namespace Client
