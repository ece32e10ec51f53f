/*
 * Gives a view its header, switches its modes and shakes it. On waking, a header is copied from
 * the style template into the safe area, and each enabling fills it again from the fields, so
 * values set while the view was inactive show up then. A mode change either applies its end state
 * at once or starts a task that blends from the last finished mode and ends in that same state
 * through its finalizer.
 */
#include "Core/Screens/ActivityView.h"

#include "CommonUI/Layout/RectangleExtensions.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using Engine::SceneObject;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(ActivityViewBase)
{
    describe.Field("safeArea", &ActivityViewBase::_viewSafeArea)
        .Field("header", &ActivityViewBase::_headerMode)
        .Field("title", &ActivityViewBase::_titleTextKey)
        .Field("shows", &ActivityViewBase::_shownResources)
        .Field("modes", &ActivityViewBase::_viewModeControls);
}

void ActivityViewBase::FitIntoSafeArea()
{
    if (_viewSafeArea)
        ScreenUtils::SetSafeAreaPaddingVertical(*_viewSafeArea);
}

// ---- The header ----------------------------------------------------------------------------------------------------

void ActivityViewBase::EnsureHeaderContainer()
{
    if (!_viewSafeArea)
        return;
    SceneObject& area = _viewSafeArea->Object();
    SceneObject* container = area.FindChild("HeaderContainer");
    // A container that the template already has keeps its own layout; a new one is stretched over
    // the safe area.
    if (!container) {
        container = &SceneObject::Create("HeaderContainer", &area);
        RectangleExtensions::SetToFill(*Rectangle::Of(*container));
    }
    SceneObject& header = Copy(*UiStyles::Instance().ViewHeaderTemplate, container);
    RectangleExtensions::SetToFill(*Rectangle::Of(header));
    _header = header.Require<ViewHeader>();
}

void ActivityViewBase::InitializeHeader()
{
    if (!_header)
        return;
    // A default key counts as no override, so the template's title is used.
    const bool hasOverride = _titleTextKeyOverride != QorCore::TextKey();
    _header->Init(_headerMode, _shownResources.ResourceIndicators(),
        hasOverride ? _titleTextKeyOverride : QorCore::TextKey(_titleTextKey), _onClose, _headerBannerColor);
}

void ActivityViewBase::UpdateResourcesContainer()
{
    if (_header)
        _header->ConfigureResourcesContainer(_shownResources.ResourceIndicators());
}

void ActivityViewBase::SetHeaderMode(ActivityHeaderMode mode)
{
    // Stored even without a header, because InitializeHeader passes it on at the next enabling.
    _headerMode = mode;
    if (_header)
        _header->UpdateMode(mode);
}

// ---- View modes ----------------------------------------------------------------------------------------------------

void ActivityViewBase::SetViewMode(ViewMode mode, float duration)
{
    // Otherwise its finalizer would restore the earlier mode.
    if (_viewModeTask)
        _viewModeTask->Kill();
    _currentViewMode = mode;
    // With a duration of 0, or on an inactive object, no task is started and the end state applies
    // at once.
    if (duration > 0 && Object().IsActive())
        _viewModeTask = StartTask(*this, SetViewModeWithAnimationTask(this, mode, duration));
    else
        FinalizeViewMode(mode);
}

Routine ActivityViewBase::SetViewModeWithAnimationTask(Handle<ActivityViewBase> view, ViewMode mode, float duration)
{
    Task::Current().AddFinalizer([view, mode] {
        if (view)
            view->FinalizeViewMode(mode);
    });
    // Read once, so that the blend keeps its starting point. It changes in FinalizeViewMode, not
    // when a mode is requested.
    const ViewMode previous = view->_previousViewMode;
    co_yield Task::GenericTween(duration, [view, previous, mode](float phase) {
        view->ShowViewMode(previous, mode, AnimationStyles::Instance().Overshoot.CurvePhase(phase));
    });
}

void ActivityViewBase::ShowViewMode(ViewMode from, ViewMode to, float phase) const
{
    for (const ViewModeObjectSettings& control : _viewModeControls)
        control.SetAnimationPhase(from, to, phase);
}

void ActivityViewBase::FinalizeViewMode(ViewMode mode)
{
    _previousViewMode = mode;
    // Equal modes at phase 1 show the settled state.
    ShowViewMode(mode, mode, 1);
}

static Routine Shake(Handle<Rectangle> view, float duration, float strength)
{
    // The shake sets absolute positions around zero and ends at zero, so the view must normally
    // rest there; another resting position would be lost.
    Task::Current().AddFinalizer([view] {
        if (view)
            view->SetAnchoredPosition({});
    });
    // The phase is ignored: the shake does not fade out. With a strength of 10, each step picks a
    // new offset up to 10 units from zero.
    co_yield Task::GenericTween(duration,
        [view, strength](float) { view->SetAnchoredPosition(Engine::Random::PointInUnitCircle() * strength); });
}

void ActivityViewBase::ShakeView(float duration, float strength)
{
    StartTask(*this, Shake(Rectangle::Of(Object()), duration, strength));
}

} // namespace Client
