/*
 * Builds one button for each available language and lets a press switch the game to it.
 * PrepareDialog copies the template button into the vertical group and notes the index of the
 * current language, which EnterDialog later needs to place the scroll view.
 */
#include "LanguagePickerDialog.h"

#include "CommonUI/CommonUtils.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/LayoutGroup.h"
#include "QorCore/Language/Language.h"

namespace Client {

DESCRIBE_CLASS(LanguagePickerDialog)
{
    describe.Field("list", &LanguagePickerDialog::_scrollRect)
        .Field("group", &LanguagePickerDialog::_verticalGroup)
        .Field("button", &LanguagePickerDialog::_buttonTemplate);
}

void LanguagePickerDialog::PrepareDialog()
{
    int count = 0;
    for (const auto& [language, name] : QorCore::Language::OrderedLanguageNames()) {
        if (!QorCore::Language::IsLanguageAvailable(language))
            continue;
        const bool isCurrent = language == QorCore::Language::Current();
        // The index counts only the buttons made. If the second of three languages is unavailable
        // and the third is current, it is 1.
        if (isCurrent)
            _selectedLanguageIndex = count;
        ++count;
        Copy(*_buttonTemplate, &_verticalGroup->Object())
            .Configure(
                QorCore::Language::Literal(name), [this, language] { Choose(language); },
                isCurrent ? GenericButtonStyle::Yellow : GenericButtonStyle::Blue);
    }
}

void LanguagePickerDialog::Choose(Support::LanguageType language) const
{
    UserSettings::Settings().GameLanguage = language;
    // Loaded before the parent resumes, so that it comes back in the new language.
    QorCore::Language::Load(language);
    ResumeParentActivity();
}

/// Scrolls the current language to the middle.
void LanguagePickerDialog::EnterDialog()
{
    // The scroll position is worked out from sizes, which need a layout that includes the new
    // buttons.
    Engine::Layout::RebuildNow(_scrollRect->Object());
    const float buttonHeight = float(_buttonTemplate->GetSize().Height);
    _scrollRect->SetNormalizedPosition(Engine::Axis::Vertical,
        CommonUtils::GetScrollItemNormalizedPosition(_selectedLanguageIndex,
            buttonHeight + _verticalGroup->Spacing() / 2, Engine::Rectangle::Of(_scrollRect->Object())->Size().Y,
            _scrollRect->Content()->Size().Y));
}

} // namespace Client
