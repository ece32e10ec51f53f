#pragma once

#include "AllianceActivity.h"
#include "CommonUI/Texts/QorInputField.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Alliance/Views/AllianceListEntry.h"

namespace Client {

/// A list of alliances to look at, and a field to search for others by name.
class AllianceSearchView final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceSearchView, QorCore::QorBehaviour);

public:
    void Init(AllianceActivity& activity);
    void OnClickSearchAlliances();

protected:
    void OnWake() override;

private:
    using OtherAlliance = AllianceActivity::OtherAlliance;

    static constexpr int SearchInputCharacterLimit = 24;

    AllianceActivity::AllianceListCallback ShowWhenReceived();
    void PopulateAlliancesList(const AllianceActivity::AllianceList& alliances);
    void InitAllianceEntry(AllianceListEntry& entry, const OtherAlliance& alliance);
    /// After its information dialog has closed.
    void RefreshAllianceEntry(const OtherAlliance& alliance);

    Engine::Handle<QorInputField> _searchInput;
    Engine::Handle<QorButton> _searchButton;
    Engine::Handle<Engine::ScrollView> _list;
    Engine::Handle<AllianceListEntry> _entryTemplate;
    Engine::Handle<Engine::SceneObject> _loadingIndicator;
    /// Shown for an empty list.
    Engine::Handle<Engine::SceneObject> _emptyState;

    Engine::Handle<AllianceActivity> _activity;
    /// Kept and reused. Those beyond the end of the list are inactive.
    Support::List<Engine::Handle<AllianceListEntry>> _entries;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;
};

} // namespace Client
