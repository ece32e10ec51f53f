/*
 * Shows a merge rank as a centred row of stars, and switches stars to the highlighted sprite once
 * the row is full. Each update works out the whole row again from the rank index. Unless it is a
 * preview, it then passes one star to a timed animation, which raises that star's sorting order
 * until its task ends.
 */
#include "Game/Battle/Objects/Towers/RankStarsUI.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/Interface/Image.h"
#include "Game/Animation/AnimationId.h"
#include "QorCore/Components/ComponentExtension.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(RankStarsUI)
{
    describe.Field("stars", &RankStarsUI::_stars)
        .Field("spacing", &RankStarsUI::_spacing)
        .Field("star", &RankStarsUI::_default)
        .Field("highlighted", &RankStarsUI::_highlighted);
}

void RankStarsUI::ShowSprite(Engine::SceneObject& star, Engine::Sprite* sprite) const
{
    if (auto* const image = star.Get<Engine::Image>())
        image->SetSprite(sprite);
    else
        star.Require<Engine::SpriteRenderer>().SetSprite(sprite);
}

void RankStarsUI::UpdateMergeRank(int mergeRankIndex, bool isPreview)
{
    // With three stars, index 1 gives count 2 and highlighted 0, while index 4 gives count 3 and
    // highlighted 2.
    const int count = std::clamp(mergeRankIndex + 1, 1, _stars.Count());
    const int highlighted = std::clamp(mergeRankIndex + 1 - _stars.Count(), 0, _stars.Count());
    for (int i = 0; i < _stars.Count(); ++i) {
        Engine::SceneObject& star = *_stars[i];
        star.SetActive(i < count);
        // Centres the visible stars: three at a spacing of 0.83 stand at -0.83, 0 and 0.83.
        star.SetLocalPosition({(float(i) - float(count - 1) / 2) * _spacing, 0, 0});
        ShowSprite(star, i >= count - highlighted ? _highlighted.Get() : _default.Get());
    }
    if (!isPreview)
        AnimateStar(*_stars[highlighted > 0 ? count - highlighted : 0]);
}

void RankStarsUI::AnimateStar(Engine::SceneObject& star)
{
    constexpr int AnimatedSortOrder = 4;
    constexpr float AnimationSeconds = 0.55f;
    // Restores the sorting order, which may be that of the same star.
    if (_animation)
        _animation->Kill();
    auto& picture = star.Require<Engine::SpriteRenderer>();
    // Must be read after the kill, or the raised order of a running animation would be kept as the
    // original.
    const int originalSortOrder = picture.SortingOrder();
    picture.SetSortingOrder(AnimatedSortOrder);
    star.Require<Engine::Animator>().Play(AnimationId::TowerUiStar);
    _animation = QorCore::StartTask(*this, QorCore::Task::WaitForSeconds(AnimationSeconds));
    _animation->AddFinalizer([picture = Engine::Handle<Engine::SpriteRenderer>(picture), originalSortOrder] {
        if (picture)
            picture->SetSortingOrder(originalSortOrder);
    });
}

} // namespace Client
