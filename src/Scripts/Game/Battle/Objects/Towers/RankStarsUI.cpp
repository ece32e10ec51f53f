#include "Game/Battle/Objects/Towers/RankStarsUI.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/Interface/Image.h"
#include "QorCore/Components/ComponentExtension.h"

#include <algorithm>

namespace Client {

using Engine::Vector3;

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
    const int count = std::clamp(mergeRankIndex + 1, 1, _stars.Count());
    const int highlighted = std::clamp(mergeRankIndex + 1 - _stars.Count(), 0, _stars.Count());
    for (int i = 0; i < _stars.Count(); ++i) {
        Engine::SceneObject& star = *_stars[i];
        star.SetActive(i < count);
        star.SetLocalPosition({(float(i) - float(count - 1) / 2) * _spacing, 0, 0});
        star.SetLocalScale(Vector3::One);
        ShowSprite(star, i >= count - highlighted ? _highlighted.Get() : _default.Get());
    }
    if (isPreview || !Object().IsActive())
        return;
    if (_bounce)
        _bounce->Kill();
    const auto& bounce = AnimationStyles::Instance().Bounce;
    _bounce = QorCore::StartTask(*this,
        QorCore::Task::LocalScaleBounceAnimation(
            _stars[highlighted > 0 ? count - highlighted : count - 1], bounce.AnimationCurve, 0.6f, 0.35f));
}

} // namespace Client
