/*
 * Holds the handle to the current manager and serves drawing requests through the current world,
 * so that callers need no manager object.
 */
#include "DebugManager.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Overlay.h"

namespace Client {

Engine::Handle<DebugManager> DebugManager::_instance;

DESCRIBE_CLASS(DebugManager) { }

void DebugManager::DrawQuad(const Engine::Rect& rect, const Engine::Color& color)
{
    Engine::World::Current().Part<Engine::Overlay>().Fill(rect, color);
}

Engine::Texture& DebugManager::WhiteTexture()
{
    // The world's resources own the texture. The handle is tested on each call, and an empty one
    // leads to a new texture.
    static Engine::Handle<Engine::Texture> texture;
    if (!texture)
        texture = Engine::World::Current().Resources().Own(std::make_unique<Engine::Texture>(1, 1));
    return *texture;
}

} // namespace Client
