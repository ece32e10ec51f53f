/*
 * Opens one dialog when the component starts, chosen by the number of gems. Above 0 it is the
 * question about spending them, and the texts, answers and size go unused; otherwise a simple
 * dialog is built from those.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"

namespace Client {

/// Shows a dialog with these texts over the screen that opens.
class ShownMessage final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ShownMessage, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        std::vector<ButtonInfo> buttons;
        // The list is still empty for the first answer, so "Yes" and "No" give a blue and a red
        // button. Neither gets an action.
        for (const std::string& answer : _answers)
            buttons.push_back({answer, nullptr, buttons.empty() ? GenericButtonStyle::Blue : GenericButtonStyle::Red});
        if (_gems > 0)
            _activityManager->ShowGemSpendConfirmationDialog(_gems, nullptr);
        else
            _activityManager->ShowSimpleDialog({"Gallery", _title, _message, buttons, DialogType::Normal, 0, _size});
    }

private:
    std::string _title;
    std::string _message;
    // One button is made for each answer, so an empty list gives none.
    std::vector<std::string> _answers;
    DialogSize _size {};
    /// If above 0, asks whether to spend so many gems.
    int _gems = 0;
    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(ShownMessage)
{
    describe.Field("title", &ShownMessage::_title)
        .Field("message", &ShownMessage::_message)
        .Field("answers", &ShownMessage::_answers)
        .Field("size", &ShownMessage::_size)
        .Field("gems", &ShownMessage::_gems)
        .Inject("activityManager", &ShownMessage::_activityManager);
}

} // namespace Client
