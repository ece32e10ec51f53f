#pragma once

#include "Activity.h"
#include "Support/Exception.h"

namespace Client {

/// What the player sees of a screen, the template "Activities/<Name>View". It is kept between visits, and each visit
/// prepares it anew.
class ActivityViewBase : public Engine::Component {
    DESCRIBED_CLASS(ActivityViewBase, Engine::Component);

public:
    // In the order in which they are called. The view sleeps until it is refreshed.

    virtual void InitializeView([[maybe_unused]] Activity& activity) { }
    virtual void PrepareView() { }
    /// What it needs on the device before it is shown.
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const { return {}; }
    /// Also when the player comes back from another screen.
    virtual void RefreshView() { }
    virtual void EnterView() { }
    /// Another screen or dialog lies above it.
    virtual void SuspendView() { }
    virtual void LeaveView() { }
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
