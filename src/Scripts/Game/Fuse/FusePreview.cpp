/*
 * Runs a looping card preview: a random card from a stored list is shown, hidden and replaced,
 * with glows in the colour of its damage type. Show stores the cards and rules and sets the
 * lights; it and OnEnable both go through BeginAnew, which kills the tagged routine before
 * starting another, so two loops never compete for the same animator and card.
 */
#include "FusePreview.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using QorCore::Task;

DESCRIBE_CLASS(FusePreview)
{
    describe.Field("content", &FusePreview::_content)
        .Field("card", &FusePreview::_card)
        .Field("animator", &FusePreview::_animator)
        .Field("glows", &FusePreview::_glows)
        .Field("magicGlows", &FusePreview::_magicGlows)
        .Field("electricity", &FusePreview::_electricity);
}

void FusePreview::Show(List<CardDefinition> cards, int synergy, const Ref<LogicConfiguration>& rules)
{
    _cards = std::move(cards);
    _rules = rules;
    _content->SetActive(!_cards.IsEmpty());
    // Synergy 1 gives size 340, 2 and above give 370; from 3 on the electricity is added.
    constexpr float Sizes[] = {0, 340, 370};
    for (const auto& glow : _magicGlows)
        glow->SetSize(Engine::Vector2::One * Sizes[std::clamp(synergy, 0, 2)]);
    _electricity->SetActive(synergy > 2);
    if (IsActiveAndEnabled())
        BeginAnew();
}

void FusePreview::BeginAnew()
{
    static const int HideImmediate = Engine::Animator::IdOf("HideImmediate");
    // Killed before the empty check, since a routine left running would draw from an empty list.
    QorCore::TaskManager::KillAllWithTag(_animationTag);
    if (_cards.IsEmpty())
        return;
    DrawCard();
    _animator->SetTrigger(HideImmediate);
    QorCore::StartTask(*this, ShowOneAfterAnother(this), {_animationTag});
}

void FusePreview::DrawCard()
{
    const CardDefinition& card = _cards[Engine::Random::Index(_cards.Count())];
    _card->Init(card);
    for (const auto& glow : _glows)
        glow->SetMaterial(UiStyles::Instance().GetDamageTypeMaterial(card.GetDamageType(*_rules)));
}

Routine FusePreview::ShowOneAfterAnother(Handle<FusePreview> self)
{
    co_yield Task::WaitForSeconds(0.2f);
    self->_animator->SetTrigger(AnimationId::Show);
    // One round lasts 6 + 0.4 + 0.15 = 6.55 seconds. The card is swapped shortly after the Show
    // trigger, and the same card may come twice running.
    while (true) {
        co_yield Task::WaitForSeconds(6);
        self->_animator->SetTrigger(AnimationId::Hide);
        co_yield Task::WaitForSeconds(0.4f);
        self->_animator->SetTrigger(AnimationId::Show);
        co_yield Task::WaitForSeconds(0.15f);
        self->DrawCard();
    }
}

} // namespace Client
