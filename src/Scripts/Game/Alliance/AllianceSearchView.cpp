/*
 * Lists alliances for the player to look at, first a list from the activity and then the results
 * of searches by text. Init has to come first, because both requests go to the activity it stores.
 * Either answer goes through the callback from ShowWhenReceived into PopulateAlliancesList, which
 * fills reused copies of a template entry. A click on an entry opens the activity's dialog, and
 * RefreshAllianceEntry can then renew that single entry.
 */
#include "AllianceSearchView.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Core/Copier.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"

namespace Client {

using Engine::WhileAlive;

DESCRIBE_CLASS(AllianceSearchView)
{
    describe.Field("input", &AllianceSearchView::_searchInput)
        .Field("search", &AllianceSearchView::_searchButton)
        .Field("list", &AllianceSearchView::_list)
        .Field("entry", &AllianceSearchView::_entryTemplate)
        .Field("loading", &AllianceSearchView::_loadingIndicator)
        .Field("empty", &AllianceSearchView::_emptyState)
        .Inject("configurationManager", &AllianceSearchView::_configurationManager);
}

void AllianceSearchView::OnWake()
{
    QorBehaviour::OnWake();
    _searchInput->OnSubmit.Subscribe([this](const std::string&) { OnClickSearchAlliances(); });
}

void AllianceSearchView::Init(AllianceActivity& activity)
{
    EnsureInjection();
    _activity = activity;
    _searchInput->SetText("");
    _searchInput->SetCharacterLimit(SearchInputCharacterLimit);
    _searchButton->OnClick = [this] { OnClickSearchAlliances(); };
    _activity->GetAllianceList(ShowWhenReceived(), false);
}

// As an argument it runs before the request itself, so an answer that comes at once still finds
// the indicator on and turns it off. WhileAlive is for answers that come after the view has
// closed.
AllianceActivity::AllianceListCallback AllianceSearchView::ShowWhenReceived()
{
    _loadingIndicator->SetActive(true);
    _emptyState->SetActive(false);
    return WhileAlive(
        this, [this](const AllianceActivity::AllianceList& alliances) { PopulateAlliancesList(alliances); });
}

void AllianceSearchView::OnClickSearchAlliances()
{
    const std::string& text = _searchInput->Text();
    // The same search is repeated only when it found nothing.
    if (text == _activity->ActiveSearchString() && !_emptyState->IsActiveSelf())
        return;
    _activity->SearchAlliances(text, ShowWhenReceived());
}

void AllianceSearchView::PopulateAlliancesList(const AllianceActivity::AllianceList& alliances)
{
    _loadingIndicator->SetActive(false);
    _emptyState->SetActive(alliances.IsEmpty());
    // The entries only grow in number: with 5 of them, a list of 8 adds 3 copies, and a later list
    // of 2 leaves 6 inactive.
    while (_entries.Count() < alliances.Count()) {
        Engine::SceneObject& copy = Engine::Copy(_entryTemplate->Object(), &_list->Content()->Object());
        _entries.Add(copy.Require<AllianceListEntry>());
    }
    for (int i = 0; i < _entries.Count(); ++i) {
        _entries[i]->Object().SetActive(i < alliances.Count());
        if (i < alliances.Count())
            InitAllianceEntry(*_entries[i], alliances[i]);
    }
    _list->SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

void AllianceSearchView::InitAllianceEntry(AllianceListEntry& entry, const OtherAlliance& alliance)
{
    const auto refresh = WhileAlive(this, [this](const OtherAlliance& shown) { RefreshAllianceEntry(shown); });
    entry.Init(_configurationManager->AllianceClientConfiguration(), *alliance,
        _activity->AllianceManager().AllianceConfig().MaxMemberCount,
        [this, alliance, refresh] { _activity->ShowAllianceInfoDialog(alliance, refresh); });
}

// Looks by id, since another search may have reused the entries while the dialog was open. Without
// a match nothing changes. Initializing again also gives the click the new alliance object.
void AllianceSearchView::RefreshAllianceEntry(const OtherAlliance& alliance)
{
    const auto entry = std::ranges::find(_entries, alliance->Id, [](const auto& each) { return each->AllianceId(); });
    if (entry != _entries.end())
        InitAllianceEntry(**entry, alliance);
}

} // namespace Client
