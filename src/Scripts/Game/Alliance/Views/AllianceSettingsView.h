#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Texts/QorInputField.h"
#include "Engine/Widgets/DropDown.h"
#include "Game/Alliance/Banner/AllianceBannerCreator.h"
#include "Support/LanguageType.h"

namespace GameLogic {

class AllianceDataForOwnAlliance;

} // namespace GameLogic

namespace Client {

/// Where the player says what an alliance is called, what it is like, what it speaks and how its banner looks.
class AllianceSettingsView final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceSettingsView, QorCore::QorBehaviour);

public:
    // The server refuses more, by limits of its own in Alliances.cpp.
    static constexpr int NameCharacterLimit = 18;
    static constexpr int DescriptionCharacterLimit = 128;

    /// Without an alliance it is for a new one, and what was written stays.
    void Initialize(const AllianceClientConfiguration& configuration, const ButtonInfo& button,
        const Support::List<Support::LanguageType>& supportedLanguages,
        const GameLogic::AllianceDataForOwnAlliance* alliance);

    /// Whether it has a name and a description.
    bool ValidateFields() const;

    /// Takes over what the player has chosen, the texts as typed.
    void WriteTo(GameLogic::AllianceDataForOwnAlliance& alliance) const;

    const std::string& SelectedName() const { return _nameInput->Text(); }
    const std::string& SelectedDescription() const { return _descriptionInput->Text(); }
    Support::LanguageType SelectedLanguage() const { return _supportedLanguages[_selectedLanguage]; }
    const std::string& SelectedFlagId() const { return _bannerCreator->CurrentFlagId(); }
    const std::string& SelectedSymbolId() const { return _bannerCreator->CurrentSymbolId(); }

protected:
    void OnWake() override;

private:
    Engine::Handle<QorInputField> _nameInput;
    Engine::Handle<QorInputField> _descriptionInput;
    Engine::Handle<Engine::DropDown> _languageDropDown;
    Engine::Handle<AllianceBannerCreator> _bannerCreator;
    Engine::Handle<GenericButton> _button;

    Support::List<Support::LanguageType> _supportedLanguages;
    /// The index of the one that the drop-down shows.
    int _selectedLanguage = 0;
};

} // namespace Client
