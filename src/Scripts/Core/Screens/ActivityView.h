#pragma once

#include "Core/Screens/Activity.h"
#include "Core/Screens/ViewHeader.h"
#include "Core/Screens/ViewModes.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// The visible part of a screen, from the template "Activities/<Name>View". It is kept between visits and prepared for
/// each.
class ActivityViewBase : public Engine::Component {
    DESCRIBED_CLASS(ActivityViewBase, Engine::Component);

public:
    // In the order in which they are called. The view is inactive until RefreshView.

    /// Called once. Overrides call the base's.
    virtual void InitializeView(Activity&) { }
    void FitIntoSafeArea();
    virtual void PrepareView() { }
    /// What has to be downloaded before it is shown.
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const { return {}; }
    /// When the screen is entered or resumed.
    virtual void RefreshView() { }
    virtual void EnterView() { }
    virtual void SuspendView() { }
    virtual void LeaveView() { }

    // These take effect the next time the view is shown.

    void SetOnCloseButtonClick(std::function<void()> onClose) { _onClose = std::move(onClose); }
    /// Replaces the template's title.
    void SetTitle(QorCore::TextKey title) { _titleTextKeyOverride = std::move(title); }
    void OverrideBannerColor(const Engine::Color& color) { _headerBannerColor = color; }
    void OverrideShownResources(ViewHeader::Resources resources) { _shownResources.Override = std::move(resources); }

    // These take effect at once.

    void UpdateResourcesContainer();
    void SetHeaderMode(ActivityHeaderMode mode);

    /// The mode last asked for; its animation may still run.
    ViewMode CurrentViewMode() const { return _currentViewMode; }
    /// Duration in seconds.
    void SetViewMode(ViewMode mode, float duration = 0);
    /// Duration in seconds; strength is the largest offset, in canvas units.
    void ShakeView(float duration, float strength);

protected:
    // Overrides call the base's.

    void OnWake() override { EnsureHeaderContainer(); }
    void OnEnable() override { InitializeHeader(); }

private:
    void EnsureHeaderContainer();
    void InitializeHeader();
    static Engine::Routine SetViewModeWithAnimationTask(
        Engine::Handle<ActivityViewBase> view, ViewMode mode, float duration);
    void ShowViewMode(ViewMode from, ViewMode to, float phase) const;
    void FinalizeViewMode(ViewMode mode);

    /// The area without notches and round corners. A view without one has no header.
    Engine::Handle<Engine::Rectangle> _viewSafeArea;
    ActivityHeaderMode _headerMode = ActivityHeaderMode::Full;
    std::string _titleTextKey;
    ShownResources _shownResources;
    Support::List<ViewModeObjectSettings> _viewModeControls;

    Engine::Handle<ViewHeader> _header;
    std::function<void()> _onClose;
    QorCore::TextKey _titleTextKeyOverride;
    Engine::Color _headerBannerColor {1, 1, 1, 1};

    ViewMode _currentViewMode {};
    /// The last mode whose animation has ended.
    ViewMode _previousViewMode {};
    Support::Ref<QorCore::Task> _viewModeTask;
};

/// The view of one class of screens:
///
///     class ShopView final : public ActivityView<ShopActivity> {
///         DESCRIBED_CLASS(ShopView, ActivityView<ShopActivity>);
template <typename T> class ActivityView : public ActivityViewBase {
public:
    void InitializeView(Client::Activity& activity) override { _activity = dynamic_cast<T&>(activity); }

protected:
    T& Activity() const { return *_activity; }

private:
    Engine::Handle<T> _activity;
};

} // namespace Client
