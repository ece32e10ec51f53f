#pragma once

#include "CommonUI/Subscriptions.h"
#include "Core/Counters/ShownResources.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Math/Color.h"
#include "QorCore/AssetReferences/QorAssetCatalog.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class GenericButton;
class ResourcesContainer;

enum class DialogSize { Small = 0, Medium = 1, Large = 2, CustomSize = 100 };
ENUM_NAMES(DialogSize, Small, Medium, Large, CustomSize)

/// The usual dialog goes when the player taps beside it; the others wait for one of their buttons.
enum class DialogType { Normal, DecisionNeeded, MultiAction };
ENUM_NAMES(DialogType, Normal, DecisionNeeded, MultiAction)

enum class RevealAnimation { Scale, SlideUp };
ENUM_NAMES(RevealAnimation, Scale, SlideUp)

/// The base of every dialog. It stands at the root of its template, "Dialogs/<Name>", of which each showing makes a new
/// copy.
class AbstractDialog : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AbstractDialog, QorCore::QorBehaviour);

public:
    // What kind of dialog it is.

    /// Its name in logs.
    virtual std::string TrackingId() const = 0;
    virtual bool AllowsPopups() const { return false; }
    virtual bool HasKeyboardInput() const { return false; }
    virtual bool HandlesServerWait() const { return false; }
    virtual QorCore::PlaylistType PlaylistType() const { return QorCore::PlaylistType::SameAsPrevious; }

    // Its life. The first three come while it sleeps.

    virtual void PrepareDialog() { }
    virtual void PrepareButtons() { }
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const { return {}; }
    /// When it is entered, and after it was resumed.
    virtual void RefreshDialog() { }
    virtual void EnterDialog() { }
    virtual void ResumeDialog() { }
    virtual void LeaveDialog() { }
    virtual void HandleTutorialStepIfNeeded() { }

    /// What it hears of until it is left.
    Subscriptions Heard;

    /// What every way to close it does: the button in its corner, a tap beside it, and as a rule its own buttons.
    std::function<void()> ResumeParentActivity;
    /// Gives the action to the button in the corner, too.
    void ConfigureClose(std::function<void()> close);

    /// Whether the player may wave it away.
    bool Dismissible() const { return _dismissible; }
    void SetDismissible(bool isDismissible);

    void SetDialogSize(DialogSize size);
    void SetDialogSize(Engine::Vector2 size);
    /// What DialogSize::CustomSize means.
    void SetExactSize(Engine::Vector2 size);
    void SetExactPosition(Engine::Vector2 position);

    /// The panel, which has the size and is moved; null when the template forgot it.
    Engine::Rectangle* DialogSizer() const { return _dialogSizer.Get(); }
    const Engine::Color& DimmerColor() const { return _dimmerColor; }

    /// The counters at its head, in place of those that the template names.
    void OverrideShownResources(Support::List<GameLogic::EntityConfigId> resources)
    {
        _shownResources.Override = std::move(resources);
    }
    void UpdateResourcesContainer();
    /// Null when there is nothing to count.
    Client::ResourcesContainer* ResourcesContainer();

protected:
    void OnWake() override;

private:
    Engine::Handle<Engine::Rectangle> _dialogSizer;
    Engine::Handle<GenericButton> _closeButton;
    Engine::Color _dimmerColor {0, 0, 0, 0.6f};
    DialogSize _dialogSize {};
    Engine::Vector2 _exactSize;
    ShownResources _shownResources;

    Engine::Handle<Client::ResourcesContainer> _resourcesContainer;
    bool _dismissible = false;
};

} // namespace Client
