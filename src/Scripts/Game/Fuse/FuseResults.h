#pragma once

#include "Engine/Animation/Animator.h"
#include "Game/Cards/Card.h"
#include "QorCore/Audio/SoundReferences.h"

namespace GameLogic {

class FuseCardsOperation;
class FusionBucketData;

} // namespace GameLogic

namespace Client {

/// The chosen cards fall into the cauldron; then it shows the result of the fusion.
class FuseResults final : public Engine::Component {
    DESCRIBED_CLASS(FuseResults, Engine::Component);

public:
    void ShowFuseResultsAnimation(const Support::List<Support::Ref<const GameLogic::CardInstance>>& cards);
    /// Shown while the server has not answered.
    void ShowWaiting(bool show) { _waitingAnimation->SetActive(show); }
    /// The bucket is that of the first two cards.
    void ShowFuseResultFeedback(const GameLogic::FuseCardsOperation& operation,
        const GameLogic::FusionBucketData& bucket, const GameLogic::LogicConfiguration& rules);
    void End() { Object().SetActive(false); }

    // In seconds.

    /// Until the cauldron is ready.
    float Duration() const { return _duration; }
    /// Until the sign for waiting appears.
    float WaitingDelay() const { return _waitingDelay; }

private:
    void ShowCardInfo(bool isDifferent, int levelsWon);

    Support::List<Engine::Handle<Card>> _cards;
    Engine::Handle<Engine::Animator> _animator;
    Engine::Handle<Engine::SceneObject> _waitingAnimation;
    float _duration = 1;
    float _waitingDelay = 1;
    Engine::Handle<Engine::SceneObject> _rarity;
    /// A row for each rarity from Uncommon up, for no result of a higher rarity is common.
    Support::List<Engine::Handle<Engine::SceneObject>> _rarityStars;
    Engine::Handle<Engine::SceneObject> _cardInfo;
    Engine::Handle<QorCore::QorTextUI> _cardInfoText;
    Engine::Handle<QorCore::QorTextUI> _cardInfoSecondLine;
    Support::List<Engine::Handle<Engine::Image>> _glows;
    QorCore::RequiredUiSfxVariantReference _successSound;
    QorCore::RequiredUiSfxVariantReference _failureSound;
};

} // namespace Client
