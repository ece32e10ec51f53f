/*
 * Shows a title, a message and a row of buttons, all taken from _info. ConfigureSimpleDialog has
 * to fill _info before the two Prepare methods read it.
 */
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

void SimpleDialog::PrepareDialog()
{
    SetDialogSize(_info.Size);
    _titleText->SetKey(_info.Title);
    _messageText->SetKey(_info.Message);
}

void SimpleDialog::PrepareButtons()
{
    // Without buttons the message takes over their space: its lower offset mirrors the upper one,
    // so an upper offset of -40 gives a lower one of 40.
    if (_info.Buttons.empty()) {
        _answers->SetActive(false);
        Engine::Rectangle& message = _messageText->GetRectangle();
        message.SetOffsetMin({message.OffsetMin().X, -message.OffsetMax().Y});
    }
    for (const ButtonInfo& info : _info.Buttons) {
        auto& button = Engine::SceneObject::Create("GenericButton", _buttonContainer.Get()).Add<GenericButton>();
        button.Configure(info);
        // The buttons share one action id, whatever their number.
        button.Object().Add<DynamicActionId>().SetId("SimpleDialog.Answer");
        if (_info.Buttons.size() == 1)
            button.SetSize(GenericButtonSize::Big);
    }
}

} // namespace Client
