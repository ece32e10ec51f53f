#pragma once

#include "AllianceMemberListEntry.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Alliance/Banner/AllianceBanner.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

class ActivityManager;

/// What the player sees of an alliance beside its name: its chat, or its details and members.
enum class AllianceInfoViewMode { Chat = 0, Members = 1 };
ENUM_NAMES(AllianceInfoViewMode, Chat, Members)

/// Shows one alliance, the player's own or another one.
class AllianceInfoView final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceInfoView, QorCore::QorBehaviour);

public:
    using Alliance = Support::Ref<GameLogic::AllianceDataForOtherAlliance>;
    using Members = Support::List<Support::Ref<GameLogic::AllianceMember>>;

    /// What the player can do with the alliance. Not every view has all of them.
    enum class ButtonType { Join = 1, Leave = 2, Edit = 3, Search = 4 };

    void Init(const Alliance& alliance, const Members& members, AllianceInfoViewMode mode);
    bool Initialized() const { return _initialized; }
    /// Whether the members have to be asked for again.
    bool Dirty = false;

    // Parts of it, which may change alone.

    void SetBasicDetails(
        const GameLogic::AllianceDataForOtherAlliance& alliance, const AllianceClientConfiguration& configuration);
    /// Another one begins without members.
    void SetData(const Alliance& alliance);
    /// In any order: who has the most trophies comes first.
    void SetMembers(Members members);
    void SetMode(AllianceInfoViewMode mode);

    void EnableButton(ButtonType type, std::function<void()> onClick);
    void DisableButton(ButtonType type);
    void SetButtonInteractable(ButtonType type, bool isInteractable);

    Client::AllianceBanner& AllianceBanner() const { return *_banner; }
    Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }

private:
    /// Null for one that the view lacks.
    GenericButton* TryGetButton(ButtonType type) const;

    Engine::Handle<Engine::SceneObject> _detailsContainer;
    Engine::Handle<Engine::ScrollView> _membersScrollView;
    /// Outside of the list.
    Engine::Handle<AllianceMemberListEntry> _memberTemplate;
    Engine::Handle<Client::AllianceBanner> _banner;
    Engine::Handle<GenericButton> _leaveButton;
    Engine::Handle<GenericButton> _joinButton;
    Engine::Handle<GenericButton> _editButton;
    Engine::Handle<GenericButton> _searchButton;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _description;
    /// Whether there is no room for the description's own lines.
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
    /// One for each member and some that sleep, in the order of the list.
    Support::List<Engine::Handle<AllianceMemberListEntry>> _memberEntries;
};
ENUM_NAMES(AllianceInfoView::ButtonType, Join, Leave, Edit, Search)

} // namespace Client
