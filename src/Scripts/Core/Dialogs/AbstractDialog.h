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

DEFINE_ENUM(DialogSize, Small = 0, Medium = 1, Large = 2, CustomSize = 100);

/// Only a normal dialog can be closed with the cross, the back key or a tap beside it.
DEFINE_ENUM(DialogType, Normal, DecisionNeeded, MultiAction);

DEFINE_ENUM(RevealAnimation, Scale, SlideUp);

/// The base of every dialog, at the root of its template "Dialogs/<Name>". Each showing makes a new copy.
class AbstractDialog : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AbstractDialog, QorCore::QorBehaviour);

public:
    /// The dialog's name in logs and reports.
    virtual std::string TrackingId() const = 0;
    virtual bool AllowsPopups() const { return false; }
    virtual bool HasKeyboardInput() const { return false; }
    virtual bool HandlesServerWait() const { return false; }
    virtual QorCore::PlaylistType PlaylistType() const { return QorCore::PlaylistType::SameAsPrevious; }

    // The steps of its life. It is inactive until RefreshDialog.

    virtual void PrepareDialog() { }
    virtual void PrepareButtons() { }
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const { return {}; }
    /// Before EnterDialog and after ResumeDialog.
    virtual void RefreshDialog() { }
    virtual void EnterDialog() { }
    virtual void ResumeDialog() { }
    virtual void LeaveDialog() { }
    virtual void HandleTutorialStepIfNeeded() { }

    /// Subscriptions, which end when the dialog is left.
    Subscriptions Heard;

    /// The close action, used by the cross, by a tap beside the dialog, and usually by its own buttons.
    std::function<void()> ResumeParentActivity;
    /// Replaces the close action.
    void ConfigureClose(std::function<void()> close);

    /// Whether the player may close it without an answer.
    bool Dismissible() const { return _dismissible; }
    void SetDismissible(bool isDismissible);

    void SetDialogSize(DialogSize size);
    void SetDialogSize(Engine::Vector2 size);
    /// The size for DialogSize::CustomSize.
    void SetExactSize(Engine::Vector2 size);
    void SetExactPosition(Engine::Vector2 position);

    /// The panel that is sized and animated; null if the template has none.
    Engine::Rectangle* DialogSizer() const { return _dialogSizer.Get(); }
    const Engine::Color& DimmerColor() const { return _dimmerColor; }

    /// Replaces the counters that the template lists.
    void OverrideShownResources(Support::List<GameLogic::EntityConfigId> resources)
    {
        _shownResources.Override = std::move(resources);
    }
    void UpdateResourcesContainer();
    /// Null when no counters are listed.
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
