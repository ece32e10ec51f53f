#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

struct SimpleDialogInfo {
    std::string TrackingId;
    QorCore::TextKey Title;
    QorCore::TextKey Message;
    /// Their actions have to close the dialog.
    std::vector<ButtonInfo> Buttons;
    DialogType Type = DialogType::Normal;
    /// Above 0 it stays in front of later screens.
    int Priority = 0;
    DialogSize Size = DialogSize::Small;
};

/// A message with buttons.
class SimpleDialog final : public AbstractDialog {
    DESCRIBED_CLASS(SimpleDialog, AbstractDialog);

public:
    static constexpr int HighPriority = 10;
    static constexpr int MediumPriority = 5;
    static constexpr int LowPriority = 0;

    void ConfigureSimpleDialog(const SimpleDialogInfo& info) { _info = info; }

    std::string TrackingId() const override { return "Simple" + _info.TrackingId; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<QorCore::QorTextUI> _messageText;
    /// The row of buttons.
    Engine::Handle<Engine::SceneObject> _answers;
    Engine::Handle<Engine::SceneObject> _buttonContainer;

    SimpleDialogInfo _info;
};

} // namespace Client
