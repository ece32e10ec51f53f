#pragma once

namespace Engine {
class World;
}

namespace Client {

/// Replaces the services of a phone, such as the store and the sign-in, by local ones that use no network. The store
/// sells the configured products at their configured prices.
void UseLocalPlatform(Engine::World& world);

} // namespace Client
