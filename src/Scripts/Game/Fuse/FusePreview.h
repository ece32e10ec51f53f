#pragma once

#include "Engine/Animation/Animator.h"
#include "Game/Cards/MiniCard.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// Shows in turn the cards that the fusion could give. The light grows with the synergy of the chosen cards.
class FusePreview final : public Engine::Component {
    DESCRIBED_CLASS(FusePreview, Engine::Component);

public:
    /// Hidden without cards.
    void Show(Support::List<GameLogic::CardDefinition> cards, int synergy,
        const Support::Ref<GameLogic::LogicConfiguration>& rules);

protected:
    /// The selection may have changed while it was hidden.
    void OnEnable() override { BeginAnew(); }

private:
    void BeginAnew();
    void DrawCard();
    static Engine::Routine ShowOneAfterAnother(Engine::Handle<FusePreview> self);

    Engine::Handle<Engine::SceneObject> _content;
    Engine::Handle<MiniCard> _card;
    Engine::Handle<Engine::Animator> _animator;
    Support::List<Engine::Handle<Engine::Image>> _glows;
    Support::List<Engine::Handle<Engine::Rectangle>> _magicGlows;
    Engine::Handle<Engine::SceneObject> _electricity;

    Support::List<GameLogic::CardDefinition> _cards;
    Support::Ref<const GameLogic::LogicConfiguration> _rules;
    const QorCore::TaskTag _animationTag {"FuseCardPreviewAnimations"};
};

} // namespace Client
