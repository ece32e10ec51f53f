/*
 * Implements the mask as calls without effect: each method returns at once, keeps none of its
 * arguments and never calls the functions that ForceDrag receives.
 */
#include "ForcedInputMask.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ForcedInputMask) { }

void ForcedInputMask::ForceNoInput(bool) { }
void ForcedInputMask::ForcePointTo(const Engine::Rectangle&, PointerDirection, bool, Rectangles) { }
void ForcedInputMask::ForceTap(const Engine::Rectangle&, PointerDirection, bool, Rectangles) { }
void ForcedInputMask::ForceDrag(const Engine::Rectangle&, std::function<Engine::Vector2()>,
    std::function<bool(Engine::Vector2)>, float, bool, Rectangles)
{
}
void ForcedInputMask::StopForcing() { }

} // namespace Client
