#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

/// A message with buttons. Their actions have to close it.
class SimpleDialog final : public AbstractDialog {
    DESCRIBED_CLASS(SimpleDialog, AbstractDialog);

public:
    static constexpr int HighPriority = 10;
    static constexpr int MediumPriority = 5;
    static constexpr int LowPriority = 0;

    void ConfigureSimpleDialog(std::string id, QorCore::TextKey title, QorCore::TextKey message, DialogSize size,
        std::vector<ButtonInfo> buttons);

    std::string TrackingId() const override { return "Simple" + _simpleDialogId; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<QorCore::QorTextUI> _messageText;
    /// The row of buttons.
    Engine::Handle<Engine::SceneObject> _answers;
    Engine::Handle<Engine::SceneObject> _buttonContainer;

    std::string _simpleDialogId;
    QorCore::TextKey _titleTextKey;
    QorCore::TextKey _messageTextKey;
    DialogSize _simpleDialogSize {};
    std::vector<ButtonInfo> _buttonInfos;
};

} // namespace Client
