#pragma once

namespace Engine {
class World;
}

namespace Client {

/// Fills the shelves of the local store: it sells what the configuration lists, at the price that is meant for it.
void StockLocalStore(Engine::World& world);

} // namespace Client
