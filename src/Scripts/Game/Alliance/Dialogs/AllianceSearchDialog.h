/*
 * Declares a dialog that wraps one search view. ConfigureDialog gives the view its activity, and
 * the overrides supply a tracking name and say that the keyboard is used.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

class AllianceActivity;
class AllianceSearchView;

/// Lets members of an alliance look at others.
class AllianceSearchDialog final : public AbstractDialog {
    DESCRIBED_CLASS(AllianceSearchDialog, AbstractDialog);

public:
    void ConfigureDialog(AllianceActivity& alliance);

    std::string TrackingId() const override { return "AllianceSearchDialog"; }
    bool HasKeyboardInput() const override { return true; }

private:
    Engine::Handle<AllianceSearchView> _allianceSearchView;
};

} // namespace Client
