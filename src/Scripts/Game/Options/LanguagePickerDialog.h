#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Engine/Widgets/ScrollView.h"

namespace Engine {

class VerticalGroup;

} // namespace Engine

namespace Client {

/// Lets the player choose the game's language.
class LanguagePickerDialog final : public AbstractDialog {
    DESCRIBED_CLASS(LanguagePickerDialog, AbstractDialog);

public:
    std::string TrackingId() const override { return "LanguagePickerDialog"; }
    void PrepareDialog() override;
    void EnterDialog() override;

private:
    void Choose(Support::LanguageType language) const;

    Engine::Handle<Engine::ScrollView> _scrollRect;
    Engine::Handle<Engine::VerticalGroup> _verticalGroup;
    Engine::Handle<GenericButton> _buttonTemplate;
    /// The current language's index among the buttons.
    int _selectedLanguageIndex = 0;
};

} // namespace Client
