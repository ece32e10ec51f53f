#pragma once

#include "Core/Screens/Activity.h"
#include "Core/Screens/ViewHeader.h"
#include "Core/Screens/ViewModes.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// What the player sees of a screen, the template "Activities/<Name>View". It is kept between visits, and each visit
/// prepares it anew.
class ActivityViewBase : public Engine::Component {
    DESCRIBED_CLASS(ActivityViewBase, Engine::Component);

public:
    // In the order in which they are called. The view sleeps until it is refreshed.

    /// Once in its life. Overrides call that of their base.
    virtual void InitializeView(Activity&) { }
    void FitIntoSafeArea();
    /// For each visit.
    virtual void PrepareView() { }
    /// What it needs on the device before it is shown.
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const { return {}; }
    /// Also when the player comes back from another screen.
    virtual void RefreshView() { }
    virtual void EnterView() { }
    /// Another screen or dialog lies above it.
    virtual void SuspendView() { }
    virtual void LeaveView() { }

    // The header shows these from the next time that the view appears.

    void SetOnCloseButtonClick(std::function<void()> onClose) { _onClose = std::move(onClose); }
    /// False when the header has no cross.
    bool PressClose() const;
    /// In place of the template's.
    void SetTitle(QorCore::TextKey title) { _titleTextKeyOverride = std::move(title); }
    void OverrideBannerColor(const Engine::Color& color) { _headerBannerColor = color; }
    void OverrideShownResources(ViewHeader::Resources resources) { _shownResources.Override = std::move(resources); }

    // At once.

    void UpdateResourcesContainer();
    void SetHeaderMode(ActivityHeaderMode mode);

    /// The one last asked for.
    ViewMode CurrentViewMode() const { return _currentViewMode; }
    /// Moves the view's parts there within so many seconds.
    void SetViewMode(ViewMode mode, float duration = 0);
    /// The strength is the way to each side, in units of the canvas.
    void ShakeView(float duration, float strength);

protected:
    // Overrides call these.

    void OnWake() override { EnsureHeaderContainer(); }
    void OnEnable() override { InitializeHeader(); }

private:
    void EnsureHeaderContainer();
    void InitializeHeader();
    static Engine::Routine SetViewModeWithAnimationTask(
        Engine::Handle<ActivityViewBase> view, ViewMode mode, float duration);
    void ShowViewMode(ViewMode from, ViewMode to, float phase) const;
    void FinalizeViewMode(ViewMode mode);

    /// What holes and round corners of the screen leave free. Without it there is no header.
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
    /// The one that the parts were last set to completely.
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
