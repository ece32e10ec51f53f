#include "Core/Dialogs/SimpleDialog.h"

#include "CommonUI/ActionIds.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SimpleDialog)
{
    describe.Field("title", &SimpleDialog::_titleText)
        .Field("message", &SimpleDialog::_messageText)
        .Field("answers", &SimpleDialog::_answers)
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
    if (_buttonInfos.empty()) {
        _answers->SetActive(false);
        Engine::Rectangle& message = _messageText->GetRectangle();
        message.SetOffsetMin({message.OffsetMin().X, -message.OffsetMax().Y});
    }
    for (const ButtonInfo& info : _buttonInfos) {
        auto& button = Engine::SceneObject::Create("GenericButton", _buttonContainer.Get()).Add<GenericButton>();
        button.Configure(info);
        button.Object().Add<DynamicActionId>().SetId("SimpleDialog.Answer");
        if (_buttonInfos.size() == 1)
            button.SetSize(GenericButtonSize::Big);
    }
}

} // namespace Client
