/*
 * Puts each weapon, tower and spell of the rules through the same course: an object gets a view,
 * the view ends, the object is taken again for a second view, and then late calls reach the first
 * one. The tests differ in how a view is made, in the calls that end it and in the late calls.
 * They hand these to ExpectToEndOnce, which does the checking and reads from the shared counter
 * Returned how often an object came back.
 */
#include "BattleFigures.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/Objects/SpellObject.h"
#include "Game/Battle/Objects/Towers/TowerHandler.h"
#include "Game/Battle/Objects/Weapons/WeaponHandler.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "QorCore/LogRecorder.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

namespace Client {

using namespace GameLogic;

namespace {

/// The simulation still calls the views of ended entities, while their objects are reused. The parameter says whether
/// the rules are of a newer server and name nothing that the game knows.
class Handlers : public BattleFigures, public testing::WithParamInterface<bool>, protected IViewObjectsFinder {
protected:
    Handlers()
    {
        // The new rules are written into the existing object instead of letting Rules point to
        // another one, so whoever already holds it sees them too.
        if (GetParam())
            *Rules = *ReadTestConfiguration();
    }

    // A std::function takes pointers to methods as well as lambdas, so one list can mix calls with
    // and without arguments.
    template <typename View> using Call = std::function<void(View&)>;

    /// Ends a view and reuses its object. Calls to the first view must not disturb the second one.
    template <typename View, typename Object, typename Appear>
    void ExpectToEndOnce(const Engine::Handle<Engine::SceneObject>& carrier, Appear appear, const Call<View>& end,
        std::initializer_list<Call<View>> calls)
    {
        // The tests call this once or more for each kind, so the count has to start afresh.
        Returned = 0;
        const auto makeView = [&](Object& object) { return appear(object, GiveBack(object, carrier)); };
        Object& first = Take<Object>(carrier);
        const auto ended = makeView(first);
        end(*ended);
        // Some ends play an animation first. After two seconds the object must have come back, and
        // just once.
        Wait(2);
        EXPECT_EQ(Returned, 1);
        // The simulation may remove a view that has already ended by a hit. The count is compared
        // with 1 again below, so a second return would show.
        ended->Remove();

        Object& second = Take<Object>(carrier);
        // If another object came from the pool, the late calls could not disturb the second view
        // and the checks below would prove nothing.
        ASSERT_EQ(&first, &second);
        const auto next = makeView(second);
        // Gives the animator time to settle in its first state, so that a change seen later comes
        // from the late calls.
        Wait(0.1);
        const int state = second.GetAnimator()->CurrentState(0);
        for (const Call<View>& call : calls)
            call(*ended);
        Wait(0.1);
        EXPECT_EQ(second.GetAnimator()->CurrentState(0), state);
        // Weapons are sent to (5, 5) by the late calls, so one that got through would have moved
        // the object away from the origin.
        EXPECT_EQ(second.Object().Position(), Engine::Vector3());
        EXPECT_EQ(Returned, 1);
        next->Remove();
        // No time passes after the removal, so this end has to give the object back at once.
        EXPECT_EQ(Returned, 2);
    }

private:
    /// Sounds are missing, since only battles load them.
    QorCore::LogRecorder _log;

    // Views ask here for their targets. They find none, so Suid(1) in the late calls names nothing
    // that exists.
    BattleObject* GetObjectBySuid(Suid) const override { return nullptr; }
};

// Bool yields false and true, so each test runs once with the fixture's usual rules and once with
// the replaced ones.
INSTANTIATE_TEST_SUITE_P(All, Handlers, testing::Bool());

} // namespace

TEST_P(Handlers, OfWeaponsEndOnce)
{
    // The calls by which the simulation ends each kind, besides removing it.
    using enum WeaponType;
    const List<WeaponType> hitting {ArrowLike, TomatoLike, DirectionalArrowLike, Teleport, Bee, CactusLike};
    const List<WeaponType> landing {ArrowLike, TomatoLike, DirectionalArrowLike, BottleLike, RockLike, BoulderLike};
    const FixVector2 elsewhere(Fix::FromInt(5), Fix::FromInt(5));
    for (const auto& [id, weapon] : Rules->Battle->Weapons) {
        SCOPED_TRACE(id.ToString());
        // With the usual rules each weapon needs a template of its own. With the replaced ones
        // each must fall back on the template for missing weapons.
        EXPECT_EQ(Records->GetWeaponData(*weapon).Template == Records->MissingWeaponTemplate, GetParam());
        const auto definition = weapon->CreateDefinition({nullptr, *Rules});
        definition->Init();
        const auto appear = [&](WeaponObject& object, std::function<void()> giveBack) {
            return object.Initialize(
                *definition, Records->GetWeaponData(*weapon), Time, {}, *this, std::move(giveBack));
        };
        // Each weapon can be removed, and some kinds end in further ways. ArrowLike is in both
        // lists and gets three rounds, Bee gets two with Remove and Hit, and a kind in neither
        // list gets one.
        List<void (IWeaponView::*)()> ends {&IWeaponView::Remove};
        if (hitting.Contains(weapon->GetWeaponType()))
            ends.Add(&IWeaponView::Hit);
        if (landing.Contains(weapon->GetWeaponType()))
            ends.Add(&IWeaponView::Ground);
        // A view ends once, so each way of ending needs a round with new views.
        for (const auto end : ends) {
            ExpectToEndOnce<IWeaponView, WeaponObject>(Records->WeaponObject, appear, end,
                {&IWeaponView::Idle, &IWeaponView::Attack, &IWeaponView::Hit, &IWeaponView::Ground, &IWeaponView::Merge,
                    [&](IWeaponView& view) { view.UpdateTarget(Suid(1)); },
                    [&](IWeaponView& view) { view.UpdateTargetPosition(elsewhere); },
                    [&](IWeaponView& view) { view.UpdatePosition(elsewhere); }, &IWeaponView::Remove});
        }
    }
}

TEST_P(Handlers, OfTowersEndOnce)
{
    for (const auto& [id, tower] : Rules->Battle->Towers) {
        SCOPED_TRACE(id.ToString());
        EXPECT_EQ(Records->GetTowerData(id).Template == Records->MissingTowerTemplate, GetParam());
        const Ref<TowerDefinition> definition = tower->ToDefinition(1, Rules, 0);
        const auto appear = [&](TowerObject& object, std::function<void()> giveBack) {
            return object.Initialize(*this, definition, *Records, Time, std::move(giveBack));
        };
        // Towers have a single way to end, so one round for each kind is enough. The late calls
        // include a second Remove.
        ExpectToEndOnce<ITowerView, TowerObject>(Records->TowerObject, appear, &ITowerView::Remove,
            {&ITowerView::Idle, &ITowerView::Load, &ITowerView::Shoot, &ITowerView::Cooldown, &ITowerView::Merge,
                &ITowerView::ActivateTowerSkill, [&](ITowerView& view) { view.UpdateTarget(Suid(1), 5); },
                &ITowerView::Remove});
    }
}

TEST_P(Handlers, OfSpellsEndOnce)
{
    for (const SpellConfigId& id : Rules->Battle->Spells->Cards.Keys()) {
        SCOPED_TRACE(id.ToString());
        EXPECT_EQ(Records->GetSpellData(id).Template == Records->MissingSpellTemplate, GetParam());
        const auto appear = [&](SpellObject& object, std::function<void()> giveBack) {
            return object.Initialize(Records->GetSpellData(id), Time, std::move(giveBack));
        };
        // Warmup and Cast arrive here after the removal, when the object already belongs to the
        // next spell.
        ExpectToEndOnce<ISpellView, SpellObject>(Records->SpellObject, appear, &ISpellView::Remove,
            {&ISpellView::Warmup, &ISpellView::Cast, &ISpellView::Remove});
    }
}

} // namespace Client
