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

/// The form for an alliance's name, description, language and banner.
class AllianceSettingsView final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceSettingsView, QorCore::QorBehaviour);

public:
    // Alliances.cpp of the server has the same limits.
    static constexpr int NameCharacterLimit = 18;
    static constexpr int DescriptionCharacterLimit = 128;

    /// Without an alliance the form is for a new one, and its texts stay.
    void Initialize(const AllianceClientConfiguration& configuration, const ButtonInfo& button,
        const Support::List<Support::LanguageType>& supportedLanguages,
        const GameLogic::AllianceDataForOwnAlliance* alliance);

    /// Whether name and description have readable text.
    bool ValidateFields() const;

    /// The texts are copied as typed.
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
    /// The index that the drop-down shows.
    int _selectedLanguage = 0;
};

} // namespace Client
