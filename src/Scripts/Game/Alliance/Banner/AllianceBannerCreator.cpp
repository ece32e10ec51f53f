/*
 * Fills two scrolling lists from the configuration, one of symbols and one of flags, and keeps the
 * id picked in each together with a preview image. The arrows scroll a list by one image, and a
 * change of focus in a list hands over an index, which becomes the picked id and the preview's
 * sprite. Initialize creates the lists, so it has to run before an arrow step. The lists get their
 * frames from this component.
 */
#include "AllianceBannerCreator.h"

#include "Engine/Data/Describe.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(AllianceBannerCreator)
{
    describe.Field("symbols", &AllianceBannerCreator::_symbolsScroll)
        .Field("flags", &AllianceBannerCreator::_flagsScroll)
        .Field("item", &AllianceBannerCreator::_itemTemplate)
        .Field("symbol", &AllianceBannerCreator::_symbolPreview)
        .Field("flag", &AllianceBannerCreator::_flagPreview)
        .Field("flagLeft", &AllianceBannerCreator::_flagLeftButton)
        .Field("flagRight", &AllianceBannerCreator::_flagRightButton)
        .Field("symbolLeft", &AllianceBannerCreator::_symbolLeftButton)
        .Field("symbolRight", &AllianceBannerCreator::_symbolRightButton);
}

void AllianceBannerCreator::Initialize(const AllianceClientConfiguration& configuration,
    const std::optional<std::string>& currentSymbolId, const std::optional<std::string>& currentFlagId)
{
    _configuration = configuration;
    ImageScroll::Pairs symbols = MakeEntries(configuration.SymbolsClientData);
    // "No symbol" is the last one, and comes first here.
    if (!symbols.IsEmpty())
        std::rotate(symbols.begin(), symbols.end() - 1, symbols.end());
    // With the symbols A, B and "no symbol" the list now reads "no symbol", A, B. That makes "no
    // symbol" the first image, which is what Focus falls back to for a new alliance.
    _symbols.Show(std::move(symbols), *_itemTemplate, *_symbolsScroll);
    _flags.Show(MakeEntries(configuration.FlagsClientData), *_itemTemplate, *_flagsScroll);

    _flagLeftButton->OnClick = [this] { FlagStep(true); };
    _flagRightButton->OnClick = [this] { FlagStep(false); };
    _symbolLeftButton->OnClick = [this] { SymbolStep(true); };
    _symbolRightButton->OnClick = [this] { SymbolStep(false); };
    // Has to follow Show, which replaces the lists: earlier there would be only the old list to
    // subscribe to, or a null pointer the first time.
    _symbols.List->FocusChanged.Subscribe([this](int index) { UpdatePreviewSymbol(index); });
    _flags.List->FocusChanged.Subscribe([this](int index) { UpdatePreviewFlag(index); });

    // The index goes straight from Focus to the preview, so the picked id and the sprite are set
    // here without waiting for a change of focus.
    UpdatePreviewSymbol(_symbols.Focus(currentSymbolId));
    UpdatePreviewFlag(_flags.Focus(currentFlagId));
}

void AllianceBannerCreator::OnFrame()
{
    for (const Picker* const picker : {&_symbols, &_flags}) {
        // There is no list until Initialize has run, and frames may come before that.
        if (picker->List)
            picker->List->OnFrame();
    }
}

AllianceBannerCreator::ImageScroll::Pairs AllianceBannerCreator::MakeEntries(const Images& images)
{
    ImageScroll::Pairs entries;
    for (const auto& [id, image] : images)
        entries.Add({id, image});
    return entries;
}

void AllianceBannerCreator::UpdatePreviewSymbol(int index)
{
    if (_symbols.Pick(index))
        _symbolPreview->SetSprite(_configuration->GetAllianceSymbol(CurrentSymbolId()));
}

void AllianceBannerCreator::UpdatePreviewFlag(int index)
{
    if (_flags.Pick(index))
        _flagPreview->SetSprite(_configuration->GetAllianceFlag(CurrentFlagId()));
}

// ---- One of the two lists ------------------------------------------------------------------------------------------

void AllianceBannerCreator::Picker::Show(
    ImageScroll::Pairs entries, const AllianceBannerItem& itemTemplate, Engine::ScrollView& scroller)
{
    // Two images A and B become empty, A, B, empty. Images therefore have the indexes 1 to Count -
    // 2, and Focus and Step both count on it.
    entries.Insert(0, {});
    entries.Add({});
    // The old list has to destroy its cells before the new one makes its own.
    List.reset();
    List = std::make_unique<ImageScroll>(entries, itemTemplate, scroller);
}

/// Returns the index. An unknown id, or none, gives the first image.
int AllianceBannerCreator::Picker::Focus(const std::optional<std::string>& id)
{
    const auto& entries = List->Entries();
    int index = 1;
    // Leaves out the empty ends. A missing id equals no name, so the index stays 1.
    for (int i = 1; i < entries.Count() - 1; ++i) {
        if (entries[i].Name == id)
            index = i;
    }
    // Without images to choose from the old id stays.
    if (entries.Count() <= 2)
        PickedId = id.value_or("");
    // Without images index 1 is the second empty entry. Pick refuses it, which is why the id
    // stored above survives.
    List->ScrollToIndexImmediate(index);
    return index;
}

void AllianceBannerCreator::Picker::Step(bool decrease)
{
    const int focused = List->FocusedIndex(), next = decrease ? focused - 1 : focused + 1;
    // Stops at the first and the last image instead of wrapping round. With two images Count is 4,
    // so a step from index 2 to 3 is dropped.
    if (next >= 1 && next < List->Entries().Count() - 1)
        List->ScrollToIndexImmediate(next);
}

/// False for the empty entries at the ends.
bool AllianceBannerCreator::Picker::Pick(int index)
{
    const std::string& id = List->Entries()[index].Name;
    // Keeps the last picked id while an empty end has the focus, and the callers then leave the
    // preview alone too.
    if (id.empty())
        return false;
    PickedId = id;
    return true;
}

} // namespace Client
