#pragma once

#include "AllianceActivity.h"
#include "AllianceSearchView.h"
#include "Chat/ChatList.h"
#include "CommonUI/Bars/ProgressBar.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Core/Screens/ActivityView.h"
#include "Game/Alliance/Views/AllianceInfoView.h"
#include "Game/Alliance/Views/AllianceSettingsView.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

/// Members see their alliance's banner, its horde, and either its chat or its members. Everybody else sees two tabs:
/// one to search for an alliance and one to found it.
class AllianceViewController final : public ActivityView<AllianceActivity> {
    DESCRIBED_CLASS(AllianceViewController, ActivityView<AllianceActivity>);

public:
    void InitializeView(Client::Activity& activity) override;
    void PrepareView() override;
    void RefreshView() override;
    void LeaveView() override { _infoView->Dirty = true; }

    /// Between chat and members.
    void ToggleViewMode();

protected:
    void OnFrame() override;

private:
    using MemberList = AllianceManager::MemberList;

    void ListenToAlliance();
    void OnCurrentAllianceChange(bool isAnotherOne);

    void SetupTabs();
    void OnTabSwitched(TabType tab);
    void PrepareCreation();
    void CreateAlliance();

    // For members.

    void SetAllianceHomeView(AllianceInfoViewMode mode);
    static Engine::Routine AnimateBanner(Engine::Handle<AllianceViewController> self);
    /// What lies below moves with the height.
    void ShowBanner(float height, float scale);
    void RefreshDetails();
    /// Asks the server when the known ones may be out of date.
    void RefreshMembers();
    void ShowMembers(const MemberList& members);
    void UpdateHordeParts();
    void UpdateHordeBar(bool isProcessing);

    // The chat.

    void RefreshChat();
    std::function<void()> GetAction(const ChatMessage& message) const;
    void SendChatMessage();

    Engine::Handle<Engine::SceneObject> _allianceContainer;
    Engine::Handle<Engine::SceneObject> _featureLockedContainer;
    Engine::Handle<QorCore::QorTextUI> _featureLockedText;

    Engine::Handle<Tabs> _tabs;
    Engine::Handle<Engine::SceneObject> _tabsContainer;
    Engine::Handle<Engine::SceneObject> _homeContainer;
    Engine::Handle<Engine::SceneObject> _searchContainer;
    Engine::Handle<Engine::SceneObject> _createContainer;
    Engine::Handle<AllianceSearchView> _searchView;
    Engine::Handle<AllianceSettingsView> _createView;

    Engine::Handle<AllianceInfoView> _infoView;
    Engine::Handle<Engine::Rectangle> _topBackground;
    Engine::Handle<Engine::Rectangle> _lowerPart;
    Engine::Handle<QorButton> _toggleButton;
    Engine::Handle<Engine::SceneObject> _loadingIcon;
    AllianceInfoViewMode _mode {};
    const QorCore::TaskTag _bannerTag {"AllianceBannerAnimationTaskTag"};

    Engine::Handle<QorButton> _hordeButton;
    Engine::Handle<Engine::SceneObject> _hordeProgressContainer;
    Engine::Handle<QorCore::QorTextUI> _hordeAmount;
    Engine::Handle<ProgressBar> _hordeBar;
    Engine::Handle<Engine::SceneObject> _hordeTimerContainer;
    Engine::Handle<QorCore::QorTextUIWithTimer> _hordeTimer;

    Engine::Handle<Engine::Rectangle> _chatContainer;
    Engine::Handle<ChatList> _chat;
    Engine::Handle<QorInputField> _chatInput;
    Engine::Handle<QorButton> _sendButton;
    /// The chat's distance from the lower edge while there is no keyboard.
    float _chatBottom = 0;
};

} // namespace Client
