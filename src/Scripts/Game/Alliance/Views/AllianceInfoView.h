#pragma once

#include "AllianceMemberListEntry.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Alliance/Banner/AllianceBanner.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

class ActivityManager;

/// Members also means the alliance's details.
DEFINE_ENUM(AllianceInfoViewMode, Chat = 0, Members = 1);

/// Shows one alliance, the player's own or another one.
class AllianceInfoView final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceInfoView, QorCore::QorBehaviour);

public:
    using Alliance = Support::Ref<GameLogic::AllianceDataForOtherAlliance>;
    using Members = Support::List<Support::Ref<GameLogic::AllianceMember>>;

    /// Not every view has all of them.
    DEFINE_MEMBER_ENUM(ButtonType, Join = 1, Leave = 2, Edit = 3, Search = 4);

    void Init(const Alliance& alliance, const Members& members, AllianceInfoViewMode mode);
    bool Initialized() const { return _initialized; }
    /// The members have to be requested again.
    bool Dirty = false;

    // Parts of it.

    void SetBasicDetails(
        const GameLogic::AllianceDataForOtherAlliance& alliance, const AllianceClientConfiguration& configuration);
    /// Removes the members when it is another alliance.
    void SetData(const Alliance& alliance);
    /// Sorted by trophies, the most first.
    void SetMembers(Members members);
    void SetMode(AllianceInfoViewMode mode);

    void EnableButton(ButtonType type, std::function<void()> onClick);
    void DisableButton(ButtonType type);
    void SetButtonInteractable(ButtonType type, bool isInteractable);

    Client::AllianceBanner& AllianceBanner() const { return *_banner; }
    Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }

private:
    /// Null, with a warning, when the view lacks it.
    GenericButton* TryGetButton(ButtonType type) const;

    Engine::Handle<Engine::SceneObject> _detailsContainer;
    Engine::Handle<Engine::ScrollView> _membersScrollView;
    /// Lies outside of the list.
    Engine::Handle<AllianceMemberListEntry> _memberTemplate;
    Engine::Handle<Client::AllianceBanner> _banner;
    Engine::Handle<GenericButton> _leaveButton;
    Engine::Handle<GenericButton> _joinButton;
    Engine::Handle<GenericButton> _editButton;
    Engine::Handle<GenericButton> _searchButton;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _description;
    /// Shows the description in one paragraph, without its line breaks.
    bool _runsOn = false;
    Engine::Handle<QorCore::QorTextUI> _leaderName;
    Engine::Handle<QorCore::QorTextUI> _membersCount;
    Engine::Handle<QorCore::QorTextUI> _score;
    Engine::Handle<QorCore::QorTextUI> _trophyRequirement;
    Engine::Handle<QorCore::QorTextUI> _type;
    Engine::Handle<QorCore::QorTextUI> _language;
    Engine::Handle<Engine::CanvasGroup> _canvasGroup;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    bool _initialized = false;
    Alliance _alliance;
    /// In the order of the list. Those beyond its end are inactive.
    Support::List<Engine::Handle<AllianceMemberListEntry>> _memberEntries;
};

} // namespace Client
