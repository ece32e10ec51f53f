#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Drawing/Sprite.h"
#include "QorCore/Tasks/Task.h"
#include "Support/List.h"

namespace Client {

/// The merge rank of a tower: one more star for each merge and, when the row is full, one star after another in gold.
/// Used in the world and on cards.
class RankStarsUI final : public Engine::Component {
    DESCRIBED_CLASS(RankStarsUI, Engine::Component);

public:
    /// Animates one star, unless it is a preview. Only stars in the world have an animator.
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
