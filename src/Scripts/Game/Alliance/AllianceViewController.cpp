/*
 * Shows the alliance screen in one of three states: a notice while the feature is locked, tabs for
 * search and creation without an alliance, or the alliance's home with its chat or its members.
 * PrepareView chooses the state and subscribes to the AllianceManager, whose events later drive
 * the refreshes. A change of alliance goes through SetupTabs and OnTabSwitched, where
 * TabType::None stands for the home. There _mode decides between chat and members, and the banner
 * and the lower part are laid out to match.
 */
#include "AllianceViewController.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "Support/LanguageHelper.h"

#include <algorithm>
#include <cmath>

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using Engine::WhileAlive;
using QorCore::StartTask;
using QorCore::Task;
using QorCore::TaskManager;
using QorCore::TextKey;
using enum AllianceInfoViewMode;
using InfoButton = AllianceInfoView::ButtonType;

DESCRIBE_CLASS(AllianceViewController)
{
    using T = AllianceViewController;
    describe.Field("alliance", &T::_allianceContainer)
        .Field("locked", &T::_featureLockedContainer)
        .Field("lockedText", &T::_featureLockedText)
        .Field("tabs", &T::_tabs)
        .Field("head", &T::_tabsContainer)
        .Field("home", &T::_homeContainer)
        .Field("search", &T::_searchContainer)
        .Field("create", &T::_createContainer)
        .Field("searchView", &T::_searchView)
        .Field("createView", &T::_createView)
        .Field("info", &T::_infoView)
        .Field("band", &T::_topBackground)
        .Field("lower", &T::_lowerPart)
        .Field("toggle", &T::_toggleButton)
        .Field("loading", &T::_loadingIcon)
        .Field("horde", &T::_hordeButton)
        .Field("hordeProgress", &T::_hordeProgressContainer)
        .Field("hordeAmount", &T::_hordeAmount)
        .Field("hordeBar", &T::_hordeBar)
        .Field("hordeWait", &T::_hordeTimerContainer)
        .Field("hordeTimer", &T::_hordeTimer)
        .Field("talk", &T::_chatContainer)
        .Field("chat", &T::_chat)
        .Field("input", &T::_chatInput)
        .Field("send", &T::_sendButton);
}

/// Here and not in OnWake, which comes after PrepareView.
void AllianceViewController::InitializeView(Client::Activity& activity)
{
    ActivityView::InitializeView(activity);
    _tabs->OnTabSwitched.Subscribe([this](TabType tab) { OnTabSwitched(tab); });
    _toggleButton->OnClick = [this] { ToggleViewMode(); };
    _hordeButton->OnClick = [this] { Activity().OpenHordeActivity(); };
    _sendButton->OnClick = [this] { SendChatMessage(); };
    _chatInput->OnSubmit.Subscribe([this](const std::string&) { SendChatMessage(); });
    // The bottom edge as laid out, read before OnFrame can move it. OnFrame goes back to it when
    // the keyboard closes.
    _chatBottom = _chatContainer->OffsetMin().Y;
    _chat->GetAction = [this](const ChatMessage& message) { return GetAction(message); };
    _chat->IsOwnMessage = [this](const ChatMessage& message) { return Activity().IsOwnPlayerId(message.PlayerId); };
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void AllianceViewController::PrepareView()
{
    const bool isUnlocked = Activity().Progress().AlliancesUnlocked();
    _allianceContainer->SetActive(isUnlocked);
    _featureLockedContainer->SetActive(!isUnlocked);
    // A locked feature subscribes to nothing and sets up no tabs. The inactive _allianceContainer
    // is also what makes RefreshView return early.
    if (!isUnlocked) {
        SetHeaderMode(ActivityHeaderMode::Hidden);
        // The configured level is one below the number shown: 4 gives "5".
        const int level = Activity().AllianceManager().AllianceConfig().LevelUnlocked + 1;
        return _featureLockedText->SetKey({"unlocks.on.level", std::to_string(level)});
    }
    ListenToAlliance();
    SetupTabs();
    RefreshChat();
    _chat->ScrollToEnd();
}

void AllianceViewController::ListenToAlliance()
{
    Subscriptions& heard = Activity().Heard;
    const Handle<AllianceManager> alliances = Activity().AllianceManager();
    heard.Add(alliances, &AllianceManager::OnCurrentAllianceChange,
        [this](bool isAnotherOne) { OnCurrentAllianceChange(isAnotherOne); });
    // Without the alliance nothing here works, so the tabs for other players are shown.
    heard.Add(alliances, &AllianceManager::OnAllianceDisconnected, [this] { OnCurrentAllianceChange(true); });
    heard.Add(alliances, &AllianceManager::OnAllianceMembersUpdated,
        [this](const MemberList& members) { ShowMembers(members); });
    // One reload serves a whole batch, however many of its events change members or ranks. The
    // flag for the first events of a connection is ignored, so old events can cause a reload too.
    heard.Add(
        alliances, &AllianceManager::OnCurrentAllianceEvents, [this](const AllianceManager::EventList& events, bool) {
            const auto changesMembers = [](const auto& event) { return AllianceManager::ChangesMembers(*event); };
            if (std::ranges::any_of(events, changesMembers))
                Activity().AllianceManager().ReloadAllianceMembers();
        });
    // The event lies inside the ChatHistory, where a pointer to a member of AllianceManager can't
    // reach it, so a function finds it. It has to return a reference: plain auto would mean a
    // copy, not the event that the history raises.
    const auto chat = [](AllianceManager & manager) -> auto&
    {
        return manager.AllianceChatHistory().OnChatMessagesChanged;
    };
    heard.Add(alliances, chat, [this](const auto&, bool) { RefreshChat(); });
}

// Does nothing while the feature is locked or there is no alliance, as RefreshDetails dereferences
// the current one. Members are asked for only if none have been shown yet or the view was marked
// dirty by a change of alliance.
void AllianceViewController::RefreshView()
{
    if (!_allianceContainer->IsActiveSelf() || !Activity().CurrentlyInAlliance())
        return;
    RefreshDetails();
    UpdateHordeParts();
    if (!_infoView->Initialized() || _infoView->Dirty)
        RefreshMembers();
}

// Shows the known members at once, so that the list isn't blank during the request. The icon goes
// on before the call, because fresh members may be answered without a request, and turning it on
// afterwards would leave it on. The callback ignores its list, and so it also ends the loading
// after a failure.
void AllianceViewController::RefreshMembers()
{
    AllianceManager& alliances = Activity().AllianceManager();
    ShowMembers(alliances.CachedMembers());
    _loadingIcon->SetActive(true);
    // New members come with OnAllianceMembersUpdated.
    alliances.GetMembersForCurrentAlliance(
        WhileAlive(this, [this](const MemberList&) { _loadingIcon->SetActive(false); }));
}

void AllianceViewController::OnCurrentAllianceChange(bool isAnotherOne)
{
    if (isAnotherOne) {
        // Set before SetupTabs, which leads through OnTabSwitched to RefreshView, where this flag
        // makes it ask for the new alliance's members.
        _infoView->Dirty = true;
        // One of them may have banned the player.
        Activity().ForgetAllianceList();
        SetupTabs();
        RefreshChat();
    } else {
        // Also requests the members, but only while there are none.
        RefreshView();
    }
}

// ---- Without an alliance -------------------------------------------------------------------------------------------

void AllianceViewController::SetupTabs()
{
    const Tabs::TabTypes tabs = {TabType::AllianceSearch, TabType::AllianceCreate};
    const bool isInAlliance = Activity().CurrentlyInAlliance();
    _tabs->SetupTabs(tabs, tabs, isInAlliance ? tabs : Tabs::TabTypes());
    const TabType usual = isInAlliance ? TabType::None : TabType::AllianceSearch;
    // A tab that the activity asks for wins over the usual one. Without an alliance, InitialTab
    // None opens the search and AllianceCreate opens the creation.
    _tabs->SwitchTab(Activity().InitialTab != TabType::None ? Activity().InitialTab : usual);
}

void AllianceViewController::OnTabSwitched(TabType tab)
{
    const bool isInAlliance = Activity().CurrentlyInAlliance();
    SetHeaderMode(isInAlliance ? ActivityHeaderMode::Floating : ActivityHeaderMode::Full);
    // Clears the override of the former tab. It has to precede SetAllianceHomeView, which sets one
    // for the horde energy, and the container is updated at the end, after either case.
    OverrideShownResources({});
    _homeContainer->SetActive(isInAlliance);
    _tabsContainer->SetActive(!isInAlliance);
    _searchContainer->SetActive(tab == TabType::AllianceSearch);
    _createContainer->SetActive(tab == TabType::AllianceCreate);
    if (tab == TabType::None) {
        // Sets _mode before RefreshView, because ShowMembers passes it on to the info view.
        SetAllianceHomeView(Chat);
        RefreshView();
    } else if (tab == TabType::AllianceCreate) {
        PrepareCreation();
    } else {
        _searchView->Init(Activity());
    }
    UpdateResourcesContainer();
}

// Runs whenever the tab is opened, so the button's cost text is made from the player's progress at
// that moment.
void AllianceViewController::PrepareCreation()
{
    const AllianceManager& alliances = Activity().AllianceManager();
    const Bag cost(CurrencyType::Gems, alliances.AllianceConfig().CreateCostGems);
    const TextKey text = Language::WithFriendlyCost("alliance.button.create", cost, Activity().Progress());
    _createView->Initialize(Activity().ConfigurationManager().AllianceClientConfiguration(),
        {text, [this] { CreateAlliance(); }}, alliances.SupportedAllianceLanguages(), nullptr);
}

void AllianceViewController::CreateAlliance()
{
    // The settings are written and sent only after the fields have passed. Otherwise the player
    // gets a toast and the input stays as it is.
    if (!_createView->ValidateFields())
        return Activity().ShowToast("toast.fill_all_fields");
    AllianceDataForOwnAlliance settings;
    _createView->WriteTo(settings);
    Activity().CreateAlliance(settings);
}

// ---- At home -------------------------------------------------------------------------------------------------------

// Units of the canvas.
static constexpr float ChatViewHeight = 165, MemberViewHeight = 360, ChatViewTop = 330, MemberViewTop = 500;
// A factor, not a length. In the chat view it is 1.
static constexpr float MemberViewBannerScale = 1.45f;

// Jumps straight to the final layout of a mode. ToggleViewMode adds the animation on top.
void AllianceViewController::SetAllianceHomeView(AllianceInfoViewMode mode)
{
    OverrideShownResources({EntityConfigId(EnergyType::HordeEnergy)});
    _mode = mode;
    _chatContainer->Object().SetActive(mode == Chat);
    _infoView->SetMode(mode);
    SetViewMode(mode == Chat ? ViewMode::Default : ViewMode::Select);
    // A running animation would go on writing its own heights and scales over the ones set below.
    TaskManager::KillAllWithTag(_bannerTag);
    if (mode == Chat)
        ShowBanner(ChatViewHeight, 1);
    else
        ShowBanner(MemberViewHeight, MemberViewBannerScale);
}

void AllianceViewController::ToggleViewMode()
{
    // Read before SetAllianceHomeView jumps to the final layout. ShowBanner then restores these
    // values, so the animation starts from what the player sees. A toggle halfway through an
    // animation thus continues from the current height instead of jumping.
    const float height = _topBackground->Size().Y, scale = _infoView->AllianceBanner().Object().LocalScale().X;
    SetAllianceHomeView(_mode == Chat ? Members : Chat);
    ShowBanner(height, scale);
    StartTask(*this, AnimateBanner(this), {_bannerTag});
    if (_mode == Members)
        RefreshMembers();
}

// Takes a handle instead of using this, because the routine goes on after ToggleViewMode has
// returned. The start values are the ones ToggleViewMode has just restored. From chat to members,
// phase 0.5 gives a height of 262.5 and a scale of 1.225, while the info view is half faded in.
Routine AllianceViewController::AnimateBanner(Handle<AllianceViewController> self)
{
    const bool isChat = self->_mode == Chat;
    const float startHeight = self->_topBackground->Size().Y;
    const float startScale = self->_infoView->AllianceBanner().Object().LocalScale().X;
    const float height = isChat ? ChatViewHeight : MemberViewHeight, scale = isChat ? 1 : MemberViewBannerScale;
    const Engine::RoutineFunction<void(float)> show = [=](float phase) {
        self->_infoView->CanvasGroup().SetAlpha(phase);
        self->ShowBanner(std::lerp(startHeight, height, phase), std::lerp(startScale, scale, phase));
    };
    co_yield Task::SoftTween(0.15f, show);
}

void AllianceViewController::ShowBanner(float height, float scale)
{
    // The lower part follows the height alone, which keeps it next to the band during an
    // animation. A height of 165 gives phase 0 and a top of 330, 262.5 gives 0.5 and 415, and 360
    // gives 1 and 500. The top is negated because the edge moves down as the band grows.
    const float phase = (height - ChatViewHeight) / (MemberViewHeight - ChatViewHeight);
    _topBackground->SetSize(Engine::Axis::Vertical, height);
    _infoView->AllianceBanner().Object().SetLocalScale({scale, scale, 1});
    _lowerPart->SetOffsetMax({_lowerPart->OffsetMax().X, -std::lerp(ChatViewTop, MemberViewTop, phase)});
}

// Needs a current alliance; both callers check for one.
void AllianceViewController::RefreshDetails()
{
    const auto& alliance = Activity().AllianceManager().CurrentAlliance;
    _infoView->EnsureInjection();
    _infoView->SetBasicDetails(*alliance, Activity().ConfigurationManager().AllianceClientConfiguration());
    _infoView->SetData(alliance);
    _infoView->EnableButton(InfoButton::Leave, [this] { Activity().LeaveAlliance(); });
    _infoView->EnableButton(InfoButton::Search, [this] { Activity().ShowAllianceSearchDialog(); });
    // Disabling is needed as well, since the same view is refreshed repeatedly and the button may
    // be left from a time when the player could edit.
    if (Activity().CanEditAlliance())
        _infoView->EnableButton(InfoButton::Edit, [this] { Activity().ShowAllianceSettingsDialog(); });
    else
        _infoView->DisableButton(InfoButton::Edit);
}

/// The list is empty when the request has failed. Then the known members stay.
void AllianceViewController::ShowMembers(const MemberList& members)
{
    if (!Activity().CurrentlyInAlliance() || members.IsEmpty())
        return;
    // The details follow because new members may bring a different rank for the player, and the
    // edit button is decided there.
    _infoView->Init(Activity().AllianceManager().CurrentAlliance, members, _mode);
    RefreshDetails();
}

// Shows either the bar, for a horde that is available or being processed, or the countdown to the
// next one.
void AllianceViewController::UpdateHordeParts()
{
    const Handle<AllianceManager> alliances = Activity().AllianceManager();
    const HordeHandler& horde = alliances->HordeHandler();
    const bool isAvailable = horde.HordeAvailable(), isProcessing = horde.HordeProcessing();
    _hordeButton->ButtonText()->SetKey(isAvailable ? "button.horde" : "horde.title");
    _hordeProgressContainer->SetActive(isAvailable || isProcessing);
    _hordeTimerContainer->SetActive(!isAvailable && !isProcessing);
    if (isAvailable || isProcessing)
        return UpdateHordeBar(isProcessing);
    // The function reads the seconds anew through the handle, so the countdown follows later
    // changes in the handler. At its end the container only hides; a horde that appears is shown
    // when OnCurrentAllianceChange leads back here.
    _hordeTimer->SetKeyWithTimer([alliances] { return alliances->HordeHandler().SecondsToNextHorde(); }, "", 2,
        [container = _hordeTimerContainer] { container->SetActive(false); });
}

void AllianceViewController::UpdateHordeBar(bool isProcessing)
{
    const HordeHandler& horde = Activity().AllianceManager().HordeHandler();
    _hordeAmount->SetFormattedKey(
        isProcessing ? "alliance.horde.status_processing" : "alliance.horde.enemies_left", {horde.HordeHealth()});
    // A bar with a maximum of 0 would be full.
    _hordeBar->SetFill(float(horde.HordeHealth()), float(std::max(1, horde.HordeMaxHealth())));
}

// ---- The chat ------------------------------------------------------------------------------------------------------

void AllianceViewController::RefreshChat()
{
    // Runs on opening, after a change of alliance and on changes in the history, and passes on the
    // whole history, not just the new messages.
    if (!Activity().CurrentlyInAlliance())
        return;
    ChatHistory& history = Activity().AllianceManager().AllianceChatHistory();
    _chat->Show(history.Messages());
    history.MarkMessagesAsSeen();
}

// What a click on a message does, or null for nothing. The actions keep a handle and a copy of the
// player's id, not the message, which may be gone by the time of the click.
std::function<void()> AllianceViewController::GetAction(const ChatMessage& message) const
{
    const Handle<AllianceActivity> activity = Activity();
    switch (message.MessageType) {
    case ChatMessageType::System:
    case ChatMessageType::Alliance:
        return nullptr;
    case ChatMessageType::Horde:
        return [activity] { activity->OpenHordeActivity(); };
    case ChatMessageType::User:
        return [activity, player = message.PlayerId] { activity->ShowCurrentAllianceMemberDialog(player); };
    }
    // Reached only by a value outside the cases above. Without a default label, compilers can warn
    // about a new type that has no case.
    throw GameLogicException("Unhandled ChatMessageType " + Support::ToText(message.MessageType));
}

void AllianceViewController::SendChatMessage()
{
    // Read before Reset empties the field. The message isn't added to the chat here: it comes back
    // from the server and is shown by RefreshChat.
    const std::string text = Support::LanguageHelper::CleanUpInput(_chatInput->Text(), false);
    _chatInput->Reset();
    Activity().SendChatMessage(text);
    _chat->ScrollToEnd();
}

/// Keeps the input field above the keyboard.
void AllianceViewController::OnFrame()
{
    constexpr float AboveKeyboard = 24;
    const float covered = _chatInput->GetKeyboardHeight();
    // With a _chatBottom of 80, a keyboard of 300 raises the edge to 324, while one of 40 leaves
    // it at 80, since 64 would be lower than the layout.
    const float bottom = covered > 0 ? std::max(_chatBottom, covered + AboveKeyboard) : _chatBottom;
    // Runs on each frame, so the offset is written only when it differs.
    if (_chatContainer->OffsetMin().Y != bottom)
        _chatContainer->SetOffsetMin({_chatContainer->OffsetMin().X, bottom});
}

} // namespace Client
