#pragma once

#include "Engine/Core/Event.h"
#include "QorCore/Components/QorBehaviour.h"

namespace GameLogic {

enum class HighlightType;

} // namespace GameLogic

namespace Client {

/// Knows what is new or can be done behind each button, until the player has seen it.
class HighlightManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HighlightManager, QorCore::QorBehaviour);

public:
    using HighlightType = GameLogic::HighlightType;
    using Filter = std::function<bool(const std::string& entity)>;

    void Add(HighlightType type, const std::string& entity, int amount = 1);
    void Remove(HighlightType type, const std::string& entity, int amount = 1);
    /// All that the filter accepts, or everything.
    void Clear(HighlightType type, const Filter& filter = nullptr);

    /// How many of it are new.
    int Contains(HighlightType type, const std::string& entity);
    int TotalCount(HighlightType type);

    /// The entity is empty when anything of the type may have changed.
    Engine::Event<HighlightType, const std::string&> OnHighlightUpdated;
};

} // namespace Client
