#pragma once

namespace Engine {
class World;
}

namespace Client {

/// Puts stand-ins in the place of what a phone has: the store, the sign-in, the notifications. Nothing of theirs leaves
/// this machine. The store sells what the configuration lists, at the price that is meant for it.
void UseLocalPlatform(Engine::World& world);

} // namespace Client
