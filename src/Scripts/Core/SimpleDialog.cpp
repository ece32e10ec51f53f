/*
 * Builds a dialog in two stages: ConfigureSimpleDialog only stores the texts, size and buttons,
 * and the Prepare methods later put them into the interface. Configuration must therefore come
 * first.
 */
#include "SimpleDialog.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SimpleDialog)
{
    describe.Field("title", &SimpleDialog::_titleText)
        .Field("message", &SimpleDialog::_messageText)
        .Field("buttons", &SimpleDialog::_buttonContainer);
}

void SimpleDialog::ConfigureSimpleDialog(
    std::string id, QorCore::TextKey title, QorCore::TextKey message, DialogSize size, std::vector<ButtonInfo> buttons)
{
    _simpleDialogId = std::move(id);
    _titleTextKey = std::move(title);
    _messageTextKey = std::move(message);
    _simpleDialogSize = size;
    _buttonInfos = std::move(buttons);
}

void SimpleDialog::PrepareDialog()
{
    SetDialogSize(_simpleDialogSize);
    _titleText->SetKey(_titleTextKey);
    _messageText->SetKey(_messageTextKey);
}

void SimpleDialog::PrepareButtons()
{
    // Buttons appear in list order. Nothing is cleared here, so a second call would add them
    // again.
    for (const ButtonInfo& info : _buttonInfos)
        Engine::SceneObject::Create("GenericButton", _buttonContainer.Get()).Add<GenericButton>().Configure(info);
}

} // namespace Client
