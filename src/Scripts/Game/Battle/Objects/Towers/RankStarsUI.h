#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Drawing/Sprite.h"
#include "QorCore/Tasks/Task.h"
#include "Support/List.h"

namespace Client {

/// How often a tower was merged: a star more for each time and, when the row is full, one star after another in gold.
/// It stands in the world or on a card.
class RankStarsUI final : public Engine::Component {
    DESCRIBED_CLASS(RankStarsUI, Engine::Component);

public:
    /// A preview animates nothing. Other stars are sprites of the world, with an animator.
    void UpdateMergeRank(int mergeRankIndex, bool isPreview);

private:
    void ShowSprite(Engine::SceneObject& star, Engine::Sprite* sprite) const;
    void AnimateStar(Engine::SceneObject& star);

    Support::List<Engine::Handle<Engine::SceneObject>> _stars;
    float _spacing = 0.83f;
    Engine::Handle<Engine::Sprite> _default;
    Engine::Handle<Engine::Sprite> _highlighted;
    Support::Ref<QorCore::Task> _animation;
};

} // namespace Client
