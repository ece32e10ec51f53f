#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Alliance/Banner/AllianceBanner.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

class ActivityManager;
class AllianceManager;
class ConfigurationManager;
class GameProgressManager;

/// A member of an alliance. In their own alliance players can change the member's rank and block the member.
class AllianceMemberDialog final : public AbstractDialog {
    DESCRIBED_CLASS(AllianceMemberDialog, AbstractDialog);

public:
    using Member = Support::Ref<GameLogic::AllianceMember>;
    using Alliance = Support::Ref<GameLogic::AllianceDataForOtherAlliance>;

    void ConfigureDialog(
        const Member& member, const Alliance& alliance, const AllianceClientConfiguration& configuration);

    std::string TrackingId() const override { return "AllianceMemberDialog"; }
    void PrepareButtons() override;
    void RefreshDialog() override { PrepareButtons(); }

private:
    /// Whether player and member are in the same one.
    bool SameAlliance() const;
    void UpdateMember();
    void UpdateMemberManagementView();
    void UpdateSheet();

    // Actions.

    void Promote();
    void Demote(bool kick);
    /// After a question.
    void ChangeRank(const std::string& trackingId, const QorCore::TextKey& question, const std::string& failureNotice,
        bool isPromotion);
    void Block();
    void Unblock();

    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<QorCore::QorTextUI> _allianceName;
    Engine::Handle<QorCore::QorTextUI> _allianceRank;
    Engine::Handle<AllianceBanner> _banner;
    Engine::Handle<GenericButton> _promoteButton;
    Engine::Handle<GenericButton> _demoteButton;
    Engine::Handle<GenericButton> _kickButton;
    Engine::Handle<GenericButton> _blockButton;
    Engine::Handle<GenericButton> _unblockButton;
    /// The rows of buttons, and the line above them.
    Support::List<Engine::Handle<Engine::SceneObject>> _buttonRows;
    Engine::Handle<Engine::SceneObject> _divider;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    Member _member;
    Alliance _alliance;
};

} // namespace Client
