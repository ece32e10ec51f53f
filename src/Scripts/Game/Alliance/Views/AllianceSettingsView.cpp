/*
 * Runs the form for an alliance's name, description, language and banner. Initialize sets the
 * limits, the button and the languages, then the present values if there is an alliance. The
 * language is held as an index into _supportedLanguages, which the drop-down's event keeps up to
 * date. The settings dialog calls ValidateFields first and WriteTo after it.
 */
#include "AllianceSettingsView.h"

#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "Support/LanguageHelper.h"

namespace Client {

using Support::LanguageHelper;
using Support::LanguageType;

DESCRIBE_CLASS(AllianceSettingsView)
{
    describe.Field("name", &AllianceSettingsView::_nameInput)
        .Field("description", &AllianceSettingsView::_descriptionInput)
        .Field("language", &AllianceSettingsView::_languageDropDown)
        .Field("banner", &AllianceSettingsView::_bannerCreator)
        .Field("button", &AllianceSettingsView::_button);
}

void AllianceSettingsView::OnWake()
{
    QorBehaviour::OnWake();
    // Subscribed on waking and not in Initialize, where each further call would add another
    // subscription.
    _languageDropDown->Changed.Subscribe([this](int index) { _selectedLanguage = index; });
}

void AllianceSettingsView::Initialize(const AllianceClientConfiguration& configuration, const ButtonInfo& button,
    const Support::List<LanguageType>& supportedLanguages, const GameLogic::AllianceDataForOwnAlliance* alliance)
{
    _nameInput->SetCharacterLimit(NameCharacterLimit);
    _descriptionInput->SetCharacterLimit(DescriptionCharacterLimit);
    _button->Configure(button);

    // Must keep the order of the names given to the drop-down, because the same index is used for
    // both.
    _supportedLanguages = supportedLanguages;
    Support::List<std::string> names;
    for (const LanguageType language : supportedLanguages)
        names.Add(Language::GetAllianceLanguageName(language));
    _languageDropDown->SetOptions(names);
    // Without an alliance the choice starts at whatever the drop-down shows.
    _selectedLanguage = _languageDropDown->Index();

    if (!alliance)
        return _bannerCreator->Initialize(configuration, {}, {});
    _bannerCreator->Initialize(configuration, alliance->SymbolId, alliance->FlagId);
    _nameInput->SetText(alliance->Name);
    _descriptionInput->SetText(alliance->Description);
    // A language that is not in the list has a negative index, which becomes 0, so the first
    // language is chosen. The second language in the list gives 1.
    _selectedLanguage = std::max(0, supportedLanguages.IndexOf(alliance->Language));
    // Set quietly, because _selectedLanguage already holds this index and Changed has nothing to
    // add.
    _languageDropDown->SetIndexQuietly(_selectedLanguage);
}

bool AllianceSettingsView::ValidateFields() const
{
    // The texts are sent as typed. Cleaning only shows whether anything readable is left.
    return !LanguageHelper::CleanUpInput(SelectedName(), true).empty()
        && !LanguageHelper::CleanUpInput(SelectedDescription(), false).empty();
}

void AllianceSettingsView::WriteTo(GameLogic::AllianceDataForOwnAlliance& alliance) const
{
    // Only these five fields are written. Everything else in the target stays, so the settings
    // dialog passes a copy of the existing alliance.
    alliance.Name = SelectedName();
    alliance.Description = SelectedDescription();
    alliance.Language = SelectedLanguage();
    alliance.FlagId = SelectedFlagId();
    alliance.SymbolId = SelectedSymbolId();
}

} // namespace Client
